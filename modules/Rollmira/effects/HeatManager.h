#pragma once
// Warm food steams, hot food bubbles, and all of it cools where it isn't fried.
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class FoodInstance;
class SceneFood;

class HeatManager final : public Toolkit::MasterBehaviour {
 public:
  void Tick() override;
  // For developers.
  static void DebugMakeEverythingMaxHeat();
  static void DebugMakeFoodMaxHeat(const SceneFood& food);

 private:
  void TickFood(SceneFood& food) const;
  void Emit(const SceneFood& food, bool isSteam) const;
};

}  // namespace Rollmira
