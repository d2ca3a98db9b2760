#pragma once
// Shows food wherever it is: in the fridge, on a plate, in the kitchen. Cut pieces tip over, so that their
// inside is seen.
#include "engine/render/Renderer.h"
#include "modules/Simmerly/food/FoodInstance.h"
#include "toolkit/motion/Spring.h"

namespace Simmerly {

class FoodView : public engine::Component {
 public:
  static engine::Ref<FoodView> Create(const engine::Ref<FoodInstance>& food, engine::SceneObject* parent);
  void ShowShape();                                    // after it has changed
  void SetOrder(int order);                            // takes kOrders from there on
  void Lean(engine::Vector2 tilt) { lean_ = tilt; }    // degrees, by the way
  void Sink(const engine::Color& medium);              // what lies over it, by its alpha
  void HideBelow(float floor);                         // in the world
  void Stretch(engine::Vector2 by) { stretch_ = by; }  // on top of its size, along its axes
  void Squash(float amount) { squash_.Push(amount); }
  void TipFrom(const FoodView& other) { tip_ = other.tip_; }  // it lay as that one does
  void OnLateFrame() override;

  static constexpr int kOrders = 6;

 private:
  void Paint();
  void Tip();
  void Spring();
  engine::Ref<FoodInstance> food_;
  engine::Ref<engine::MeshRenderer> body_;
  std::vector<engine::Ref<FoodView>> trash_;
  engine::Vector2 tip_, lean_, stretch_;  // degrees, by the way to which it tips
  engine::Color medium_{1, 1, 1, 0};
  float floor_ = -10000;
  int order_ = 0;
  Toolkit::Spring squash_;
  float size_ = 1;
};

}  // namespace Simmerly
