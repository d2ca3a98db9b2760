/*
 * Adds doors, a pan and a customer button to the common station, through overrides of the calls
 * that the manager makes as a station starts, updates and ends.
 */
#pragma once
// The stations that do more than others.
#include "engine/render/Material.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

class FryingPan;
class PlateStack;
class ToolGUISelectStation;

// The counter, with doors to the others. Food that is dragged onto one goes there, too.
class FoodPreparationStation final : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Unsetup() override { Shine(0); }
  void OnStationStart() override;
  void OnStationUpdate() override;
  void OnStationEnd() override;
  // Starts the zoom only; the new station is current when the manager has finished the fade.
  void SelectStation(ToolGUISelectStation& door);
  engine::Ref<ToolGUISelectStation> StationTypeToSelectStationTool(StationType stationType) const;

 private:
  using Door = engine::Ref<ToolGUISelectStation>;
  void OnStationSelect();
  void Shine(float time);
  engine::Ref<engine::Material> toolMaterial, fridgeWheelMaterial;  // with _CustomTime
  float shineTime_ = 0;
  std::vector<Door> stationSelection_;
  // The door beneath the food now, and the one last gone through.
  Door hoveredStation_, selectedStation_;
  engine::Ref<FoodInstance> hoveringFood_;
  // Held so that its end can still be seen after the dragger has dropped it.
  engine::Ref<STTouch> hoveringTouch_;
  // Seconds left; below zero nothing is pending.
  float checkTrayCloseTimer_ = -1;
};

class FryingStation final : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStationStart() override;
  void OnStationTransitionOut() override;
  void OnFoodRemovedFromScene(SceneFood& food) override;
  void OnFinnishFoodLerp(SceneFood& food) override;
  void OnCondimentParticleEnter(Condiment& condiment, const Vector3& position) override;
  engine::Ref<FryingPan> fryingPan;
};

class ServingStation final : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void OnStationUpdate() override;
  void ShowCharacterButton(bool active, bool overrideRemoveByPress);
  engine::Ref<PlateStack> plateStack;

 private:
  void OnStationSelect();
  // What was last sent to the GUI, to avoid sending it at each update.
  bool showCharacterChangeButton_ = false;
};

}  // namespace Rollmira
