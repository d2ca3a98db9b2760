#include "engine/core/Type.h"
#include "modules/Wildmere/debug/HostDebug.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<HostDebug>(); }

}  // namespace Wildmere
