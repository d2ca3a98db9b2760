#pragma once
// Notices the car when it sees it, barks, chases it, butts it away, dodges around it, and gives up when it is
// tired. It leaves a car alone that lies on its roof. Birds are even better.
#include "engine/physics3d/Contact3D.h"
#include "modules/Drivlo/creatures/LivingObject.h"

namespace Drivlo {

class QVNewDog : public QVLivingObject, public engine::IContact3DHandler {
 public:
  enum class DogState { Idle, Barking, Chasing, Attacking, Dodging, Ignoring };
  void Fields(engine::FieldVisitor& f) override;
  void OnContactBegin(const engine::Contact3D& contact) override;  // it was pushed
  void doDeactivate(bool editMode) override;
  bool IsActive() const override { return MyState != DogState::Idle; }

 private:
  void Think() override;
  void ChooseTarget();
  bool TestVision() const;
  void Chase();
  void StartChase();
  void Bark();
  engine::Routine NoticeTarget();
  engine::Routine Attack();
  engine::Routine SetDodging();
  engine::Routine Ignore();

  engine::Ref<engine::SceneObject> curTarget;
  DogState MyState = DogState::Idle;
  float defaultAgentSpeed = 19, ignoreDistance = 30, ignoreCountdown = 2.5f, chaseUntilExhausted = 9;
  float dodgeProbability = 0, dodgeProbabilityIncrease = 0.25f;
  double ignoreTime = 0, chaseTime = 0;
};

// A heavy one. It is pulled along by where it wants to be, overshoots, and swings around bends.
class QVDog final : public QVNewDog {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStep() override;

 private:
  engine::Vector3 walker_;  // runs ahead of it
  float maxDistToWarpToRB = 9, RBForceMultiplier = 22;
};

}  // namespace Drivlo
