#include "engine/core/Type.h"
#include "modules/Tracklet/island/Island.h"
#include "modules/Tracklet/island/Scenery.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<Island>("Tracklet.Island");
  Types::Add<RotateObject>("Tracklet.RotateObject");
  Types::Add<ScrollingUVs>("Tracklet.ScrollingUVs");
  Types::Add<StaticBatching>("Tracklet.StaticBatching");
  Types::Add<SwayingObject>("Tracklet.SwayingObject");
  Types::Add<SwayingTreeController>("Tracklet.SwayingTreeController");
}

}  // namespace Tracklet
