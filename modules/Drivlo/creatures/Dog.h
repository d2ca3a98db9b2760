#pragma once
// Notices the car when it sees it, barks, chases it, butts it away, dodges around it, and gives up when it is
// tired. It leaves a car alone that lies on its roof. Birds are even better.
#include "engine/physics3d/Contact3D.h"
#include "modules/Drivlo/creatures/LivingObject.h"
#include "modules/Drivlo/creatures/Walker.h"

namespace Drivlo {

// What all dogs have in mind. How they get about is their own.
class QVAnyDog : public QVLivingObject, public engine::IContact3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnContactBegin(const engine::Contact3D& contact) override;  // it was pushed
  void doDeactivate(bool editMode) override;
  bool IsActive() const override { return MyState != DogState::Idle; }

 protected:
  enum class DogState { Idle, Barking, Chasing, Attacking, Dodging, Ignoring };
  // Where the kinds differ.
  struct Kind {
    float barkingSpeed, attackReach, shortestWalk;  // the reach: of squared stopping distances
    bool runsItself;                                // toward a place that moves with its target
  };
  explicit QVAnyDog(const Kind& kind) : kind_(kind) {}

  virtual engine::Vector3 Place() const { return Owner().Position(); }  // from where it measures
  virtual void SetSpeed(float speed) { agentSpeed = speed; }
  virtual void UpdateRBForces() = 0;
  engine::Vector3 Target() const;
  bool IsCloseTo(const engine::Vector3& place, float stoppingDistances) const;  // squared ones

  engine::Ref<engine::SceneObject> curTarget;
  engine::Vector3 agentDestination, dodgeOffset;
  DogState MyState = DogState::Idle;
  float agentSpeed = 35, agentStoppingDistance = 3, ignoreDistance = 30;
  float RBForceMultiplier = 0, RBTorqueMultiplier = 0;

 private:
  void UpdateAgent();
  void ChooseTarget();
  void React(bool isNear);
  void ChooseSpeed(float distanceSqr, float leftSqr);
  void LoseInterestOrAttack(float distanceSqr);
  bool TestVision() const;
  bool ChasesSlowCar() const;
  void StartChase();
  float DoAttackAnimation();
  void Knock();
  engine::Routine NoticeTarget();
  engine::Routine ChaseBark(float extraWaitTime);
  engine::Routine Attack(float waitTime);
  engine::Routine AttackBark();
  engine::Routine SetDodging(float distance);
  engine::Routine Ignore(float distance);

  const Kind kind_;
  engine::Ref<engine::AudioSource> RollAudio;
  Clips attackAudio, barkAudio;
  engine::Ref<engine::AudioClip> dogExcited;
  float defaultAgentSpeed = 0, minAgentSpeed = 6, slowdownDistance = 12, ignoreCountdown = 2.5f,
        chaseUntilExhausted = 9;
  float dodgeProbability_ = 0, dodgeProbabilityIncrease = 0.25f;
  double ignoreTime_ = 0, chaseTime_ = 0;
  bool TestIfInView = true, bChaseBarking_ = false;
};

// Runs on its own legs, and is awake a second after it was put down.
class QVNewDog final : public QVAnyDog {
 public:
  QVNewDog() : QVAnyDog({2, 4, 1.75f, true}) {}
  void OnStart() override;
  void doActivate(bool editMode) override;

 private:
  void UpdateRBForces() override;
  float Push() const;
  float Turn() const;
  engine::Routine DelayedSetActive();
};

// A heavy one. It is pulled along by where it wants to be, overshoots, and swings around bends.
class QVDog final : public QVAnyDog {
 public:
  QVDog() : QVAnyDog({5, 5, 1.5f, false}) {}
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  void doActivate(bool editMode) override;

 private:
  engine::Vector3 Place() const override { return walker_.position; }
  void SetSpeed(float speed) override;
  void UpdateRBForces() override;
  void StandHere();
  Walker walker_;
  float maxDistToWarpToRB = 9;
};

}  // namespace Drivlo
