/*
 * Sets up a developer's run: the loader waits half a second after its start, then Begin applies
 * the food mode, selects the station and brings the listed food along. GetCorrectedSpawnType
 * decides where the food goes, Create makes each piece or roll, and FoodManager passes it on. The
 * developers' page can call Begin again later, which adds the food once more.
 */
#include "modules/Rollmira/debug/StartConfiguration.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayFood.h"

using namespace engine;

namespace Rollmira {

using Configuration = SceneStartEditorConfiguration;

// The first entry that names both this station and the wished place wins. With Table wished and an
// entry that turns Table into Tray for the station's bit, the food stays on the tray; with no
// match the wish holds.
Configuration::SpawnType Configuration::GetCorrectedSpawnType() const {
  auto found = std::ranges::find_if(overriders, [this](const SpawnTypeConfigurationOverrider& one) {
    return one.stationTypes & Utils::MaskOf(startingStation) && one.spawnType == spawnFoodItems;
  });
  return found == overriders.end() ? spawnFoodItems : found->overridenSpawnType;
}

static Ref<FoodInstance> Create(const Configuration::StartingFoodItems& item) {
  constexpr float kUsualSize = 0.1f;
  // For a roll with sheets, foodBlueprint and startingSize are not read.
  if (!item.rollConfiguration.rollLayersBlueprint.empty())
    return TheGame().toolManager->Get<RollingTool>(ToolType::RollTool)->CreateRoll(item.rollConfiguration);
  Ref<FoodInstance> food = TheGame().foodManager->CreateFoodInstance(item.foodBlueprint, true);
  // A size of 0.1 gives a factor of 1, 0.25 one of 2.5.
  food->scaleFactor = item.startingSize / kUsualSize;
  return food;
}

Routine SceneStartEditorConfigurationLoader::BeginSoon() {
  constexpr float kUntilAllStand = 0.5f;
  co_await Seconds(kUntilAllStand);
  Begin();
}

// All of it comes onto the tray; what shall lie on the table is taken from there as by a tap.
void SceneStartEditorConfigurationLoader::Begin() const {
  const Configuration& wanted = *startEditorConfiguration;
  if (wanted.foodModeType != Configuration::FoodModeType::None)
    Game::SetVeganMode(wanted.foodModeType == Configuration::FoodModeType::Vegan);
  // From a tool, the way back leads to where all of them are.
  if (wanted.startingStation != StationType::None)
    TheGame().stationManager->Select(StationType::FoodPreparation, false);
  TheGame().stationManager->Select(wanted.startingStation, false);
  Configuration::SpawnType place = wanted.GetCorrectedSpawnType();
  if (place == Configuration::SpawnType::None) return;
  FoodManager& foods = *TheGame().foodManager;
  for (const Configuration::StartingFoodItems& item : wanted.startingFoodItems) {
    Ref<Food> food = foods.CreateFood(Create(item));
    food->Owner().SetPosition(TheGame().stationManager->station->physicsPlaneTransform->Position());
    Ref<TrayFood> onTray = foods.PassFoodToTray(*food, TrayPlateType::Temporal);
    if (place == Configuration::SpawnType::Table) foods.PassTrayFoodToScene(*onTray, true, false, true, true);
  }
}

// They are made below this object, so the one toggle on the developers' page switches all of them.
void DebugInstantiator::OnCreate() {
  for (const Ref<SceneObject>& one : templates) Instantiate(one, &Owner());
}

}  // namespace Rollmira
