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
  Types::Add<Track>("Tracklet.Track");
  Types::Add<TrackPlace>("Tracklet.TrackPlace");
  Types::Add<TrainController>("Tracklet.TrainController");
  Types::Add<TrackEventsDispatcher>("Tracklet.TrackEventsDispatcher");
  Types::Add<TrainSoundController>("Tracklet.TrainSoundController");
  Types::Add<So>("Tracklet.So");
  Types::Add<Sound>("Tracklet.Sound");
  Types::Add<SoundTester>("Tracklet.SoundTester");
  Types::Add<MusicController>("Tracklet.MusicController");
}

}  // namespace Tracklet
