#include "engine/core/Type.h"
#include "modules/Greenvat/spare/AnimatorControllerHub.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<AnimatorControllerHub>(); }

}  // namespace Greenvat
