#include "engine/core/Type.h"
#include "modules/Rollmira/Managers.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<FoodGrid>("Rollmira.FoodGrid");
  Types::Add<PresentationPlate>("Rollmira.PresentationPlate");
  Types::Add<PlateSwitching>("Rollmira.PlateSwitching");
  Types::Add<PlatingFood>("Rollmira.PlatingFood");
  Types::Add<PlatingFoodDragger>("Rollmira.PlatingFoodDragger");
  Types::Add<PlatingStation>("Rollmira.PlatingStation");
  Types::Add<PlatingTool>("Rollmira.PlatingTool");
  Types::Add<SpinningPlate>("Rollmira.SpinningPlate");
  Types::Add<PlatingFoodAccessory>("Rollmira.PlatingFoodAccessory");
  Types::Add<PlatingFoodAccessoryBox>("Rollmira.PlatingFoodAccessoryBox");
  Types::Add<PlatingFoodAccessoryManager>("Rollmira.PlatingFoodAccessoryManager");
}

}  // namespace Rollmira
