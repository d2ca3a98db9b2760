/*
 * Registers the body types with the engine; BodyMotion alone gets an explicit name.
 */
#include "engine/core/Type.h"
#include "toolkit/bodies/LivingBody.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<Body, Moves, LivingBody>();
  Types::Add<BodyMotion>("Toolkit.Motion");
}

}  // namespace Toolkit
