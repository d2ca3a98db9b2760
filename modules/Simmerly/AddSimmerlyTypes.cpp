#include "modules/Simmerly/AddSimmerlyTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/kitchen/FridgeController.h"
#include "modules/Simmerly/kitchen/FryingPanController.h"
#include "modules/Simmerly/kitchen/GameController.h"
#include "modules/Simmerly/kitchen/JuicerController.h"
#include "modules/Simmerly/kitchen/NinjaSwordController.h"
#include "modules/Simmerly/kitchen/OvenController.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/TrayItem.h"

using engine::Types;

namespace Simmerly {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

void AddTypes() {
  Types::Add<ContentInfo>("Simmerly.ContentInfo");
  Types::Add<GameController>("Simmerly.GameController");
  Types::Add<FoodBlueprint>("Simmerly.FoodBlueprint");
  Types::Add<FoodGameObject>("Simmerly.FoodGameObject");
  Types::Add<FoodController>("Simmerly.FoodController");
  Types::Add<FridgeFoodSpawner>("Simmerly.FridgeFoodSpawner");
  Types::Add<FridgeController>("Simmerly.FridgeController");
  Types::Add<NinjaSwordController>("Simmerly.NinjaSwordController");
  Types::Add<DrinkingGlass>("Simmerly.DrinkingGlass");
  Types::Add<ToolRootController>("Simmerly.ToolRootController");
  Types::Add<JuicerController>("Simmerly.JuicerController");
  Types::Add<OvenController>("Simmerly.OvenController");
  Types::Add<FryingPanController>("Simmerly.FryingPanController");
  Types::Add<ToolButton>("Simmerly.ToolButton");
  Types::Add<ShelfController>("Simmerly.ShelfController");
  Types::Add<TrayItem>("Simmerly.TrayItem");
  Types::Add<CharacterFoodEvaluation>("Simmerly.CharacterFoodEvaluation");
  Types::Add<CharacterController>("Simmerly.CharacterController");
}

}  // namespace Simmerly
