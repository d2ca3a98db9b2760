#include "engine/core/Type.h"
#include "modules/Tracklet/train/MusicController.h"
#include "modules/Tracklet/train/SoundManager.h"
#include "modules/Tracklet/train/Track.h"
#include "modules/Tracklet/train/TrackEvents.h"
#include "modules/Tracklet/train/TrainController.h"
#include "modules/Tracklet/train/TrainSoundController.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<Track, TrackPlace, TrainController, TrackEventsDispatcher, TrainSoundController, So, Sound,
             SoundTester, MusicController>();
}

}  // namespace Tracklet
