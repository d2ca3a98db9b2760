#include "engine/core/Type.h"
#include "toolkit/bodies/BodyFrames.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<Body, Moves, LivingBody, BodyFrames>();
  Types::Add<BodyMotion>("Toolkit.Motion");
}

}  // namespace Toolkit
