/*
 * Adds the module's sound types to the engine's type list, so it can work with them.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/sounds/BlobVoice.h"
#include "modules/Periodo/sounds/Music.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<AudioManager, BlobVoice, ContinuousMusicPlayer, RoomAmbience>(); }

}  // namespace Periodo
