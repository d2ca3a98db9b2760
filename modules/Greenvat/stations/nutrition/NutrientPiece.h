#pragma once
// A crumb that was shaken out. It falls until somebody eats it or it lies on the floor, where it goes after a
// while.
#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/plants/PlantHub.h"

namespace Greenvat {

class NutrientPiece {
 public:
  using Vector3 = engine::Vector3;
  NutrientPiece(engine::SceneObject& look, NutrientType type, const Vector3& at, const Vector3& speed);
  // False when it is gone.
  bool Tick(float seconds, float floor);
  void WasEaten();
  bool IsFalling() const { return _destroyTimer < 0; }
  NutrientType type;
  Vector3 position;

 private:
  void Decay(float seconds) { _destroyTimer = seconds; }
  engine::Ref<engine::SceneObject> object_;
  Vector3 speed_;
  float _destroyTimer = -1, size_ = 1;
};

}  // namespace Greenvat
