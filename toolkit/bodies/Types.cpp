#include "engine/core/Type.h"
#include "toolkit/bodies/Body.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<Body>("Toolkit.Body"); }

}  // namespace Toolkit
