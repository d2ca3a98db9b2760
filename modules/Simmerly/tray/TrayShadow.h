#pragma once
// The soft shadow below food in the tray, and below food that hovers over it.
#include "engine/render/Renderer.h"
#include "modules/Simmerly/food/FoodInstance.h"

namespace Simmerly {

class TrayShadow : public engine::Component {
 public:
  // Follows the food that this object shows, and goes with it.
  static engine::Ref<TrayShadow> Create(engine::SceneObject& food, const engine::Ref<FoodInstance>& instance);
  void OnLateFrame() override;
  void SetTargetAlpha(float target) { targetAlpha_ = target; }
  void SetOrder(int order) { renderer_->SetSortingOrder(order); }
  void Kill();

 private:
  engine::Ref<engine::SpriteRenderer> renderer_;
  engine::Ref<engine::SceneObject> food_;
  engine::Ref<FoodInstance> instance_;
  float alpha_ = 0, targetAlpha_ = 1;
};

}  // namespace Simmerly
