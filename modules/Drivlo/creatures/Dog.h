#pragma once
// Notices the car, barks, chases it, butts it away, dodges around it, and gives up when it is tired. Birds are even better.
#include "modules/Drivlo/creatures/LivingObject.h"

namespace Drivlo {

class QVNewDog final : public QVLivingObject {
 public:
  enum class DogState { Idle, Barking, Chasing, Attacking, Dodging, Ignoring };
  void Fields(engine::FieldVisitor& f) override;
  void doDeactivate(bool editMode) override;
  bool IsActive() const override { return MyState != DogState::Idle; }

 private:
  void Think() override;
  void ChooseTarget();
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

}  // namespace Drivlo
