#pragma once
// What can stand on the stove: a vessel that food falls into.
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class ToolRootController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void PutOnStove();  // food that lies there already comes into it
  virtual void PutAway();
  bool IsOnStove() const { return static_cast<bool>(body_); }

 protected:
  std::vector<FoodGameObject*> FoodInside() const;
  float PanRadius = 1.85f, ground = 0, wall = 0.35f;  // food lies, or swims, on the ground

 private:
  engine::Vector2 FromGround(const FoodGameObject& food) const;
  engine::Ref<engine::SceneObject> look;
  Toolkit::BodyHandle body_;
};

}  // namespace Simmerly
