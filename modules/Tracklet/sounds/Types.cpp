/*
 * Makes the music, pool and train sound components known to the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/sounds/MusicController.h"
#include "modules/Tracklet/sounds/SoundManager.h"
#include "modules/Tracklet/sounds/TrainSoundController.h"

using engine::Types;

namespace Tracklet {

TYPES { Types::Add<MusicController, So, Sound, TrainSoundController>(); }

}  // namespace Tracklet
