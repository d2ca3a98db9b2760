#pragma once
// A round tool seen from above: a pan, and the base of pot and fryer. All that lies in it is cooked. It
// places new food beside what is there, and shakes when food hits its wall or a finger pulls at it.
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

namespace Simmerly {

class AttachableComponent;

class FryingPanController : public Toolkit::SingleBehaviour<FryingPanController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  engine::Event<engine::Vector2> OnCollision;  // food hit the wall, so fast
  engine::Vector2 CollisionReactionMovement;   // what slides in it follows this while a finger pulls
  engine::Vector2 SnapPositionToPan(engine::Vector2 at, float size) const;
  bool HasTouch() const { return static_cast<bool>(touch_); }
  engine::Vector2 TouchPos() const { return HasTouch() ? finger_ : engine::Vector2(); }
  float PanRadius = 3.9f;

 protected:
  virtual void OnTouch(engine::Vector2 at);  // a new finger, near the pan
  virtual void OnFoodCollision(FoodGameObject& food, engine::Vector2 speed);
  virtual engine::Ref<AttachableComponent> AttachTo(FoodGameObject& food);  // how food behaves here
  virtual void Cook() { ApplyCookiingEffect(); }
  virtual void PushNewFood(FoodGameObject& food);
  void ApplyCookiingEffect();
  void ReactToMovement(engine::Vector2 speed);
  // Hits that go straight out are heard, each food's now and then.
  void SoundOfHit(FoodGameObject& food, engine::Vector2 speed, Effect GameAudioHub::*sound,
                  float loudest = 1);
  engine::Vector2 Center() const { return Owner().Position().XY(); }
  float time_ = 0;  // seconds since the start
  ToolEffect CookingEffect = ToolEffect::FRYING;
  float CookingDuration = 5;  // seconds until food is done through and through
  float MaxRotationOnCollision = 1, SpeedForMaxRotation = 5, MinSpeedForFeedback = 1;
  bool takesFingers_ = true;

 private:
  void Touched(const Toolkit::TouchList& touches);
  void Wobble();
  float ComputeFoodSpawnScale(const FoodInstance& food, float& degrees);
  engine::Vector2 ComputeFoodSpawnPosition(FoodGameObject& food);
  engine::Vector2 FindRoom(FoodGameObject& food, engine::Vector2 at) const;
  bool IsInside(const FoodGameObject& food) const;
  void OnFoodGameObjectSpawned(FoodGameObject* food);
  engine::Routine TidyUp(engine::Ref<FoodGameObject> food, engine::Ref<AttachableComponent> behaviour);
  void OnFoodHitsWall(FoodGameObject* food, int kind, engine::Vector2 speed);

  engine::Ref<engine::SceneObject> CollisionRotationPivot;  // what is seen shaking
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 finger_, rest_, target_, targetTilt_, tilt_;
};

}  // namespace Simmerly
