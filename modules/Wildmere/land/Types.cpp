#include "engine/core/Type.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/land/Spawner.h"
#include "modules/Wildmere/land/TextureController.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<NatureObject>("Wildmere.NatureObject");
  Types::Add<NatureController>("Wildmere.NatureController");
  Types::Add<NatureSegment>("Wildmere.NatureSegment");
  Types::Add<SegmentWater>("Wildmere.SegmentWater");
  Types::Add<TextureController>("Wildmere.TextureController");
  Types::Add<Spawner>("Wildmere.Spawner");
}

}  // namespace Wildmere
