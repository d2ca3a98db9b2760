#pragma once
// The station of the roll mat: its table rises with the sheets, and the roll tool hears of food that comes
// and goes.
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

class RollingTool;

class RollingStation final : public Station {
 public:
  void Setup() override;
  void OnStationStart() override;
  void OnStationUpdate() override;
  void OnMoveSceneFoodToTray() override;
  void OnFoodRemovedFromScene(SceneFood& food) override;
  void OnFinnishFoodLerp(SceneFood& food) override;
  void OnFoodCreate(Food& food) override;

  void EnableFoodRemovedFromScene() { checkFoodRemoved_ = true; }
  void DisableFoodRemovedFromScene() { checkFoodRemoved_ = false; }
  void UpdatePhysicsPlaneHeight(float height);

 private:
  static RollingTool& Roller();
  Vector3 physicsPivotOrigPos_;
  float height_ = 0;
  bool checkFoodRemoved_ = true;
};

}  // namespace Rollmira
