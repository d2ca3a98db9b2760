/*
 * Registers the land's components with the engine's type system in a single list.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/land/Spawner.h"
#include "modules/Wildmere/land/TextureController.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<NatureObject, NatureController, NatureSegment, SegmentWater, TextureController, Spawner>();
}

}  // namespace Wildmere
