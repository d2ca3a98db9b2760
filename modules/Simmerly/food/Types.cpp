#include "engine/core/Type.h"
#include "modules/Simmerly/food/CookingStates.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "modules/Simmerly/food/FoodLimits.h"
#include "modules/Simmerly/food/FoodShadow.h"
#include "modules/Simmerly/food/FoodView.h"
#include "modules/Simmerly/food/PlateDrag.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<FoodBlueprint>("Simmerly.FoodBlueprint");
  Types::Add<FoodShadow>("Simmerly.FoodShadow");
  Types::Add<FoodView>("Simmerly.FoodView");
  Types::Add<FoodGameObject>("Simmerly.FoodGameObject");
  Types::Add<FoodBody>("Simmerly.FoodBody");
  Types::Add<FoodDrag>("Simmerly.FoodDrag");
  Types::Add<FoodController>("Simmerly.FoodController");
  Types::Add<FoodDeviceLockFilter>("Simmerly.FoodDeviceLockFilter");
  Types::Add<VeziraZizizur>("Simmerly.VeziraZizizur");
  Types::Add<FoodCounter>("Simmerly.FoodCounter");
  Types::Add<BoilingFood>("Simmerly.BoilingFood");
  Types::Add<FryingFood>("Simmerly.FryingFood");
  Types::Add<DeepFryingFood>("Simmerly.DeepFryingFood");
  Types::Add<OvenFood>("Simmerly.OvenFood");
  Types::Add<PlateDrag>("Simmerly.PlateDrag");
}

}  // namespace Simmerly
