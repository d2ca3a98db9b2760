/*
 * Adds the room's components to the engine's Types; LabShelf comes in through the header of
 * CollisionManager.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/room/CollisionManager.h"
#include "modules/Greenvat/room/GroundDeformer.h"
#include "modules/Greenvat/room/LabShelfShadowManager.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<CollisionManager, GroundDeformer, LabShelf, LabShelfShadowManager>(); }

}  // namespace Greenvat
