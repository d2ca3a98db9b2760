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
  void ShowShape();  // after it has changed
  void SetOrder(int order);

 private:
  void FallOnGround();
  void FallAside();
  engine::Ref<FoodGameObject> foodGo_;
  engine::Ref<engine::SpriteRenderer> patch_;  // on the ground
  engine::Ref<engine::MeshRenderer> outline_;  // beside the food
  engine::Ref<engine::Mesh> shape_;
};

}  // namespace Simmerly
