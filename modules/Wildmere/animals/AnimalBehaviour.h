#pragma once
// What an animal does: it stands, looks around, wanders near its home, sleeps at its time, moves to a new
// home, and leaves when there is none. Kinds of animals add to that.
#include <memory>
#include <string>

#include "engine/animation/Animation.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/animals/BehaviourBase.h"
#include "modules/Wildmere/animals/Movement.h"
#include "modules/Wildmere/food/FoodGameObject.h"
#include "modules/Wildmere/light/LightController.h"

namespace Wildmere {

enum class AnimationState { NONE, MOVE, IDLE, LOOK, DIE, EMIGRATE, SLEEP, OTHER };

class AnimalBehaviour : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Step = std::unique_ptr<BehaviourBase>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  AnimationState State() const { return state; }
  virtual void SwitchState(AnimationState next);
  virtual void EmigrateTo(Vector2 pos, float emigrationRadius);
  bool PendingMovement();  // goes on with a move to another home, or with leaving; false: there is none
  bool HasPendingMovement() const { return !(emigrationPoint == Vector3()) || !(diePoint == Vector3()); }
  virtual void BehaviourChangerUpdate() {}  // it may have a reason to do something else
  virtual void OnCollision(CollisionRefObject& col);
  virtual void OnFleeFrom(const Vector3& position, float radius);
  virtual void OnForcedFleeFrom(const Vector3& position, float radius);
  virtual void OnBreathIn();  // its clip says when
  virtual void OnBreathOut();
  virtual Vector3 GetPositionInRange(float range, float minDist, bool fromBiosphere);  // somewhere to go
  bool IgnoreNeighbours() const;
  bool WaitsForWakeUp() const;
  bool IsSleepingTime() const;
  bool IsSleeping() const;
  virtual bool IsChewing() const { return false; }

  // --- Clips. Once, over what it does all the time.
  void PlayAnimation(const std::string& animation, float fadeLength, bool waitForAnimation,
                     float duration = 0, bool blendSwim = false);
  void StopAnimation(float fadeLength = 0.2f) { PlayAnimation({}, fadeLength, false); }
  bool IsActive(const std::string& animation) const {
    return !animation.empty() && activeAnimationName == animation;
  }
  bool HasActiveAnimation() const { return !activeAnimationName.empty(); }
  float ActiveTime() const;                            // seconds into it
  float LengthOf(const std::string& animation) const;  // seconds, as fast as it plays; 0: there is none
  void SwitchAnimationComponent(bool toLOD);
  // What it does all the time, each as much as it should.
  void SetAnimationBlend(const std::string& name, float blend);
  void SetAnimationSpeed(const std::string& name, float speed);
  void SetIdleAnimation(const std::string& name);  // none: the usual one

  Movement& Mover() const { return *movement; }
  AnimalGameObject& Animal() const { return *animalGameObject; }

  std::vector<AnimalCategory> FleeFromAnimalCategories, ChaseAnimalCategories, FlockAnimalCategories;
  std::vector<FoodCategory> DislikedFood, LovedFood;
  engine::Ref<FoodGameObject> foodTarget, candidateFood, lastEatenFood;
  int numberTimesAteFavouriteFood = 0;
  bool IsAfterFood() const { return foodTarget || candidateFood; }
  std::string runAnimationName = "Run", walkAnimationName = "Walk", sleepAnimationName = "Sleep",
              goToSleepAnimationName = "GoToSleep", wakeUpAnimationName = "WakeUp";
  std::vector<std::string> lookAroundAnimations{"Look"};
  float timeInState = 0, maxIdleTime = 3, maxTimeInState = 10;
  float sleepCheckPeriod = 0.5f, sleepCheckTimer = 0.5f;
  float TimeSwiming = 0;  // seconds that it has been in water
  float runBlend = 0, walkBlend = 0, idleBlend = 0, swimingBlend = 0, currentAnimationBlend = 0;
  bool stuck = false;  // it hardly moved lately

 protected:
  virtual void SetBehaviours();
  virtual void AnimationUpdate();
  const std::string& IdleName() const { return idleAnimationName; }
  const std::string& OriginalIdleName() const { return originalIdleAnimationName; }
  void ClearActiveWhenOver();
  Step emptyBehaviour, idleBehaviour, lookAroundBehaviour, moveBehaviour, dieBehaviour, emigrateBehaviour,
      sleepingBehaviour;
  std::vector<BehaviourBase*> endingBehaviours;
  bool waitForAnimation = false;  // what it does all the time waits for the clip
  float fadeAnimationTime = 0, animationDuration = 0;

 private:
  friend class AnimalDieBehaviour;
  friend class AnimalEmigrateBehaviour;
  BehaviourBase* StepOf(AnimationState next);
  void WatchHome();
  void WatchMovement();
  void SetMixingTransforms();
  void UnsetMixingTransforms();
  engine::Ref<engine::AnimationState> StateOf(const std::string& name) const;

  engine::Ref<engine::Animation> AnimationComponent, LODAnimationComponent, activeAnimation;
  std::string idleAnimation = "Idle", originalIdleAnimationName, idleAnimationName, activeAnimationName;
  std::vector<DayTime> SleepTimes;
  float MaxTimeOutHome = 30, MaxOutHomeDistance = 3, OutsideHomeProbability = 0.3f, MovementPeriod = 1,
        StuckMovement = 0.2f;

  engine::Ref<Movement> movement;
  engine::Ref<AnimalGameObject> animalGameObject;
  AnimationState state = AnimationState::NONE;
  BehaviourBase* animalBehaviour = nullptr;  // what it does now
  Vector3 diePoint, emigrationPoint;         // zero: none
  float emigrationRadius_ = 0;
  float timeOutsideHome = 0, distanceToBiosphere = 0, movementInInterval = 0, movementTimer = 0,
        sleepOffset = 0, speedAnimation = 0;
  bool mixes_ = false;
};

}  // namespace Wildmere
