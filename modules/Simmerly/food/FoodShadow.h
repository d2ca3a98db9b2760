#pragma once
// The soft shadow that food casts: on the ground below it, or, where the kitchen is seen from above, on what
// it lies on. It pales with the distance.
#include "engine/render/Renderer.h"

namespace Simmerly {

class FoodGameObject;

class FoodShadow : public engine::Component {
 public:
  static engine::Ref<FoodShadow> Create(FoodGameObject& food);
  void OnLateFrame() override;
  void SetOrder(int order);

 private:
  void FallOnGround();
  void FallAside();
  engine::Ref<FoodGameObject> foodGo_;
  engine::Ref<engine::SpriteRenderer> patch_;
  bool isBeside_ = false;
};

}  // namespace Simmerly
