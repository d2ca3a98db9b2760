#pragma once
// Animals of the ground: they hunt, flee, follow a leader, get tired, swim, and look for food.
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/effects/Popup.h"

namespace Wildmere {

enum class TerrestrialState { NONE, IDLE, WALK, RUN, EAT };

class TerrestrialEatingBehaviour;

class TerrestrialBehaviour : public AnimalBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDestroy() override;

  TerrestrialState Inner() const { return terrestrialState_; }
  void SwitchTerrestrialState(TerrestrialState newState);
  void EmigrateTo(Vector2 pos, float emigrationRadius) override;
  void BehaviourChangerUpdate() override;
  void OnFleeFrom(const Vector3& position, float radius) override;
  Vector3 GetPositionInRange(float range, float minDist, bool fromBiosphere) override;
  void CheckStuck();
  void CheckSleep();
  void OnQuarry();
  void OnProsecutor();
  void OnLeader();
  bool running() const { return Mover().velocityMagnitude > 0.05f; }
  bool eating() const;
  bool IsChewing() const override { return eating(); }
  BehaviourBase& InnerStep() const { return *terrestrialBehaviour; }
  double LastSwimTime = -9999;

  // --- Food
  bool UpdateFoodTarget();  // true: a meal begins
  bool WasHungry = false;   // it dreamt of food when it chose this one
  float eatTime = 0;
  std::string EatHappyAnimation = "EatHappy", EatVeryHappyAnimation = "EatVeryHappy",
              EatSadAnimation = "EatSad";
  // When the clip chews, and when it refuses; seconds.
  Vector2 EatHappyChewRange{0.4f, 1.7f}, EatVeryHappyChewRange{0.4f, 1.7f};
  float EatSadReactionTime = 0.8f;

  float PlayProbability = 0.8f;  // of a leader, with its group
  Vector2 PlayPeriodRange{8, 16}, PlayDurationRange{3, 6}, ChaseDurationRange{4, 7}, ChasePeriodRange{3, 6},
      MovementDurationRange{20, 40}, MovementPeriodRange{2, 4};

 protected:
  void SetBehaviours() override;
  void AnimationUpdate() override;
  virtual void OnStartSwiming();
  virtual void SwimUpdate();  // each frame in water
  float previousSpeed = 1;    // on land

 private:
  bool lookingForFood() const;
  void CheckForFood();
  bool GoEat();
  float Score(const FoodGameObject& food) const;
  void WatchWater();
  void Drip() const;
  void UpdateThought();
  bool WantsToThink(double now) const;
  void BlendWaitingAnimation();
  void BlendMotion();

  std::string IdleSwimingAnimation, SwimAnimation = "Swim";  // the first one is for who rests there
  float RunAnimationSpeed = 1;
  Vector2 EatPeriodRange{4, 9};
  Step runBehaviour_, walkBehaviour_, eatingBehaviour_, terrestrialIdleBehaviour_, terrestrialNoneBehaviour_;
  TerrestrialState terrestrialState_ = TerrestrialState::NONE;
  BehaviourBase* terrestrialBehaviour = nullptr;
  bool swiming_ = false, Hungry = false, lastBehaviourCanThink_ = false;
  double lastThinkTime_ = 0;
  float checkForFoodTime_ = 0, eatPeriod_ = 5, speed_ = 0;
  engine::Ref<Popup> lastPopup_;
};

// Hunts others: which ones, its template says.
class WolfBehaviour final : public TerrestrialBehaviour {};

}  // namespace Wildmere
