#include "engine/core/Type.h"
#include "modules/Greenvat/accessories/AccessoryHub.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<AccessoryHub>("Greenvat.AccessoryHub"); }

}  // namespace Greenvat
