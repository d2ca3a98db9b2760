#pragma once
// A pan seen from above. All that lies in it is cooked. A finger beside the food tilts it, and the food
// slides.
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/food/FoodController.h"

namespace engine {
class SpriteRenderer;
}

namespace Simmerly {

class FryingPanController : public Toolkit::SingleBehaviour<FryingPanController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;
  void OnDestroy() override;
  engine::Vector2 CollisionReactionMovement;  // what slides in it follows this
  engine::Vector2 SnapPositionToPan(engine::Vector2 at, float size) const;
  float PanRadius = 3.9f;

 protected:
  virtual void OnTouch(engine::Vector2 at);
  virtual void OnFoodLanded(FoodGameObject* food);
  virtual void Cook(FoodGameObject& food);
  virtual void Sound();
  void ApplyCookiingEffect();
  void ReactToMovement(engine::Vector2 speed);
  engine::Vector2 Center() const { return Owner().Position().XY(); }
  std::vector<engine::Ref<FoodGameObject>> Foods() const;
  ToolEffect CookingEffect = ToolEffect::FRYING;
  float CookingDuration = 5;  // seconds until food is done through and through
  float time_ = 0;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 finger_, fingerBefore_;

 private:
  void Touched(const Toolkit::TouchList& touches);
  void Landed(FoodGameObject* food) { OnFoodLanded(food); }
  engine::Ref<engine::SceneObject> CollisionRotationPivot;
  engine::Ref<engine::SpriteRenderer> glow;  // of the hot ground
  engine::Vector2 target_, rest_;
  KeptLoop sizzle_, food_, stir_;
  float stirring_ = 0;
};

// A knob of butter. It can be pushed around until it has melted.
class Butter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("ButterMeltDuration", ButterMeltDuration), f("melted", melted);
  }
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Smear();
  engine::Ref<engine::Sprite> melted;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 speed_, smearedAt_;
  std::vector<engine::Ref<engine::SpriteRenderer>> trail_;
  float ButterMeltDuration = 9, meltTime = 0;  // seconds
};

}  // namespace Simmerly
