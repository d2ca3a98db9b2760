#pragma once
// How a run begins that a developer wants to try something in: at which station, and with which food.
#include "engine/core/Routine.h"
#include "modules/Rollmira/rolling/RollingData.h"
#include "modules/Rollmira/stations/StationType.h"

namespace Rollmira {

class SceneStartEditorConfiguration final : public engine::Asset {
 public:
  enum class FoodModeType { None, NonVegan, Vegan };
  enum class SpawnType { None, Table, Tray };
  struct StartingFoodItems {
    engine::Ref<FoodBlueprint> foodBlueprint;
    float startingSize = 0.1f;            // as large as food from the fridge
    RollConfiguration rollConfiguration;  // with sheets: a roll instead
    void Fields(engine::FieldVisitor& f) {
      f("foodBlueprint", foodBlueprint), f("startingSize", startingSize);
      f("rollConfiguration", rollConfiguration);
    }
  };
  // At stations that can't have it so.
  struct SpawnTypeConfigurationOverrider {
    uint32_t stationTypes = 0;  // a bit for each
    SpawnType spawnType = SpawnType::None, overridenSpawnType = SpawnType::None;
    void Fields(engine::FieldVisitor& f) {
      f("stationTypes", stationTypes), f("spawnType", spawnType), f("overridenSpawnType", overridenSpawnType);
    }
  };
  void Fields(engine::FieldVisitor& f) override {
    f("startingStation", startingStation), f("foodModeType", foodModeType);
    f("spawnFoodItems", spawnFoodItems), f("startingFoodItems", startingFoodItems),
        f("overriders", overriders);
  }
  SpawnType GetCorrectedSpawnType() const;

  StationType startingStation = StationType::None;
  FoodModeType foodModeType = FoodModeType::None;
  SpawnType spawnFoodItems = SpawnType::Table;
  std::vector<StartingFoodItems> startingFoodItems;
  std::vector<SpawnTypeConfigurationOverrider> overriders;
};

// Begins so when it is enabled; the developers' page does it at any time.
class SceneStartEditorConfigurationLoader final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("startEditorConfiguration", startEditorConfiguration); }
  void OnStart() override { StartRoutine(BeginSoon()); }
  void Begin() const;

  engine::Ref<SceneStartEditorConfiguration> startEditorConfiguration;

 private:
  engine::Routine BeginSoon();  // once the restaurant stands
};

// Brings developers' objects along.
class DebugInstantiator final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("templates", templates); }
  void OnCreate() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> templates;
};

}  // namespace Rollmira
