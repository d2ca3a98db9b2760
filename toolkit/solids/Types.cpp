#include "engine/core/Type.h"
#include "toolkit/solids/Solid.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<Solid>("Toolkit.Solid"); }

}  // namespace Toolkit
