#pragma once
// A place to work at. The main ones stand side by side; the others are entered from the counter.
#include <span>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "modules/RollmiraFlat/stations/FoodPlace.h"

namespace RollmiraFlat {

enum class StationType {
  None,
  Door,
  Cutting,
  HotPlate,
  RollMat,
  PlatePresentation,
  Fridge,
  RiceShaping,
  Serving,
  FoodShaping,
  FoodPreparation
};
enum class StationSetupType { None, SubStation, MainStation };
enum class StationNavigationButtonType { None, Arrow, Fridge, ArrowUp };
std::span<const engine::EnumName> EnumNames(StationType);
std::span<const engine::EnumName> EnumNames(StationSetupType);
std::span<const engine::EnumName> EnumNames(StationNavigationButtonType);

class Station : public FoodPlace {
 public:
  void Fields(engine::FieldVisitor& f) override;
  virtual void OnStationStart() {}  // from now on the view rests on it
  virtual void OnStationEnd() {}

  virtual void OnCondimentParticleEnter(const engine::Color& /*color*/, engine::Vector2 /*at*/) {
  }  // beside food

  // Whether a flick over food was meant for something else; the food has been put down then.
  virtual bool OnQuickSwipe(Food&, engine::Vector2 /*from*/, engine::Vector2 /*to*/) { return false; }
  bool TakesFood() const override { return foodCanBeSpawned; }
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  bool KeepsApart() const override { return true; }
  virtual engine::SceneObject& FoodRoot() const { return Owner(); }
  std::vector<engine::Ref<Food>> GetFoods() const;  // the lowest first
  engine::Vector2 Fit(engine::Vector2 at) const;    // the nearest place on it for the middle of some food
  void KeepInside(Food& food) const;
  engine::Vector2 SpawnPoint() const;  // for food that nobody puts anywhere

  StationType type = StationType::None;
  StationSetupType setupType = StationSetupType::MainStation;
  StationNavigationButtonType leftNavigationButton = StationNavigationButtonType::None,
                              rightNavigationButton = StationNavigationButtonType::None;
  engine::Vector2 size{6, 3};  // of where food lies
  engine::Vector2 view;        // what the camera looks at, from here
  bool foodCanBeSpawned = false, showTrayButton = true;
  engine::Color color{0.95f, 0.64f, 0.35f, 1};  // of the fade on the way there
};

}  // namespace RollmiraFlat
