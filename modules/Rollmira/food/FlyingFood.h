#pragma once
// Food on its way out of the game: nothing shows it but these.
#include "modules/Rollmira/food/FoodInstance.h"

namespace Rollmira {

// Flies off, spins and falls out of sight.
class ThrownFood {
 public:
  // `velocity`: how far it moved in the last frame.
  ThrownFood(const FoodInstance& food, engine::Vector3 velocity);
  bool Update();  // true once it is gone

 private:
  engine::Ref<engine::Mesh> mesh_;
  engine::Ref<engine::Material> material_;
  engine::PropertyBlock block_;
  engine::Vector3 position_, velocity_, scale_, pivot_;
  engine::Quaternion rotation_;
  float start_, spin_, floor_;
};

// Shrinks where it lay on the tray.
class ScaleDownTrayFood {
 public:
  ScaleDownTrayFood(TrayFood& trayFood, engine::SceneObject& fakeTransform);
  bool Update();

 private:
  engine::Ref<FoodInstance> food_;
  engine::Ref<engine::SceneObject> fakeTransform_;
  engine::Vector3 position_, scale_;
  engine::Quaternion rotation_;
  int layer_;
  float time_ = 0;
};

}  // namespace Rollmira
