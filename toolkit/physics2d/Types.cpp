/*
 * Registers the toolkit's 2D physics types, from worlds and bodies to shapes and debug drawing,
 * with the engine in one Types::Add call.
 */
#include "engine/core/Type.h"
#include "toolkit/physics2d/B2DBody.h"
#include "toolkit/physics2d/B2DDebugDraw.h"
#include "toolkit/physics2d/B2DShape.h"
#include "toolkit/physics2d/B2DWorld.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<B2DWorld, SimmerlyB2DWorld, B2DBody, SimmerlyB2DBody, B2DBoxShape, B2DCircleShape, B2DEdgeShape,
             B2DPolygonShape, B2DMeshShape, B2DAABBShape, B2DEdgeBoxShape, B2DDebugDraw>();
}

}  // namespace Toolkit
