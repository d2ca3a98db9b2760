#include "engine/core/Type.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<KitchenPlay>("Creakhall.KitchenPlay"); }

}  // namespace Creakhall
