#pragma once
// What stands on the stove: the pan, or a pot of water or oil. All that lies in it is cooked.
#include "engine/particles/ParticleSystem.h"
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class FryingPanController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void PutOnStove();  // food that lies there already comes into it
  void PutAway();
  bool IsOnStove() const { return static_cast<bool>(body_); }

 private:
  engine::Vector2 FromGround(const FoodGameObject& food) const;
  bool IsInside(const FoodGameObject& food) const;
  void Sputter(FoodGameObject& food);
  float PanRadius = 1.8f, CookingDuration = 5;  // seconds until food is done through and through
  float ground = 0;                             // on which food lies, or swims
  ToolEffect CookingEffect = ToolEffect::FRYING;
  engine::Ref<engine::SceneObject> look;
  engine::Ref<engine::ParticleSystem> drops, steam;
  engine::Ref<Toolkit::SALoop> cooking;
  engine::Ref<Toolkit::SASource> sound_;
  Toolkit::BodyHandle body_;
};

}  // namespace Simmerly
