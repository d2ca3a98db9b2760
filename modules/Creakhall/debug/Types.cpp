#include "engine/core/Type.h"
#include "modules/Creakhall/debug/HouseDevUI.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<HouseDevUI>(); }

}  // namespace Creakhall
