#pragma once
// A crumb that was shaken out. It falls until somebody eats it or it lies on the floor, flat, for a while;
// then its container has it again.
#include <vector>

#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/plants/PlantHub.h"

namespace Greenvat {

class NutrientPiece {
 public:
  using Vector3 = engine::Vector3;
  using Colors = std::vector<engine::Color>;
  // Its look has one child for each thing that can become of it: Falling, Eaten and Decay.
  NutrientPiece(engine::Ref<engine::SceneObject> look, NutrientType type, Colors particleColors);
  void Enable(const Vector3& at, const Vector3& speed);
  void Tick(float seconds, float floor);
  void WasEaten();
  bool IsFree() const { return !object_->IsActive(); }
  bool IsFalling() const { return !IsFree() && !waitingForDestroy_; }
  const Vector3& Position() const { return position_; }
  const NutrientType type;
  const Colors particleColors;  // of its crumbs

 private:
  void Decay();
  void Wait(float seconds);
  void Show(const engine::Ref<engine::SceneObject>& graphics) const;
  engine::Ref<engine::SceneObject> object_, fallingGraphics_, destroyedGraphics_, decayGraphics_;
  Vector3 position_, speed_;
  float destroyTimer_ = 1;
  bool waitingForDestroy_ = false, isEaten_ = false;
};

}  // namespace Greenvat
