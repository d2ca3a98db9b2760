#include "engine/core/Type.h"
#include "modules/Rollmira/fridge/Fridge.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<FoodLoader>("Rollmira.FoodLoader");
  Types::Add<FoodBox>("Rollmira.FoodBox");
  Types::Add<FridgeRow>("Rollmira.FridgeRow");
  Types::Add<Fridge>("Rollmira.Fridge");
}

}  // namespace Rollmira
