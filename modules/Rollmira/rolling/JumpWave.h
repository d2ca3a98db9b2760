#pragma once
// A new sheet sends a wave across the mat: the food that lies there hops as it passes. Its bodies stay.
#include "modules/Rollmira/food/Food.h"

namespace Rollmira {

class RollToolIngredientsJumpWave {
 public:
  using Vector3 = engine::Vector3;
  void StartWave(const Vector3& startPosition, const Vector3& targetPosition);
  void WaveTick(float deltaTime, const std::vector<engine::Ref<Food>>& foods);

 private:
  engine::Plane wavePlane_, waveStartPlane_;
  Vector3 startPos_, targetPos_;
  float waveTime_ = -1;
};

}  // namespace Rollmira
