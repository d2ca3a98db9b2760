/*
 * Makes the track, the objects placed beside it, the train and the event dispatcher known to the
 * engine.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/train/Track.h"
#include "modules/Tracklet/train/TrackEvents.h"
#include "modules/Tracklet/train/TrainController.h"

using engine::Types;

namespace Tracklet {

TYPES { Types::Add<Track, TrackPlace, TrainController, TrackEventsDispatcher>(); }

}  // namespace Tracklet
