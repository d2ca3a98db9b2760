#include "engine/core/Type.h"
#include "toolkit/bodies/BodyFrames.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<Body>("Toolkit.Body");
  Types::Add<BodyMotion>("Toolkit.Motion");
  Types::Add<Moves>("Toolkit.Moves");
  Types::Add<LivingBody>("Toolkit.LivingBody");
  Types::Add<BodyFrames>("Toolkit.BodyFrames");
}

}  // namespace Toolkit
