#include "engine/core/Type.h"
#include "modules/Wildmere/food/Food.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<FoodGameObject>("Wildmere.FoodGameObject");
  Types::Add<FoodInventoryController>("Wildmere.FoodInventoryController");
}

}  // namespace Wildmere
