#include "engine/core/Type.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "modules/Simmerly/food/FoodInstance.h"
#include "modules/Simmerly/food/FoodShadow.h"
#include "modules/Simmerly/food/FoodView.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<FoodBlueprint>("Simmerly.FoodBlueprint");
  Types::Add<FoodShadow>("Simmerly.FoodShadow");
  Types::Add<FoodView>("Simmerly.FoodView");
  Types::Add<FoodGameObject>("Simmerly.FoodGameObject");
  Types::Add<FoodController>("Simmerly.FoodController");
}

}  // namespace Simmerly
