#include "engine/core/Type.h"
#include "modules/Rollmira/plating/PlateSwitching.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingFoodDragger.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"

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
}

}  // namespace Rollmira
