#pragma once
// Walks about, turns now and then, and boxes away whatever stands before it. When the car comes near it
// smashes the ground, and everything around it jumps. Rammed hard it switches off, and on again.
#include "engine/physics3d/Contact3D.h"
#include "modules/Drivlo/creatures/LivingObject.h"

namespace Drivlo {

class QVRobot final : public QVLivingObject, public engine::IContact3DHandler {
 public:
  enum class RobotState { Off, StartingUp, Working, Attacking, ShuttingDown };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnContactBegin(const engine::Contact3D& contact) override;
  void doActivate(bool editMode) override;
  void doDeactivate(bool editMode) override;
  bool IsActive() const override { return MyState != RobotState::Off; }

 private:
  void Think() override;
  void StartRobot();
  void Wander();
  void SmashGround();
  void Punch();
  engine::Routine StartUp();
  engine::Routine ShutDown();
  engine::Routine AttackPlayer();

  engine::Ref<engine::SceneObject> m_LeftArm, m_RightArm;
  RobotState MyState = RobotState::Off;
  float TargetSpeed = 5, attackPlayerDist = 11, attackPlayerForce = 9, CollisionSpeedForActivation = 15;
  float arms_ = 0, punchWeight = 0;  // degrees up; how much it boxes
  bool punches_ = false;
  double timeToTurn = 0, rested_ = 0;
};

}  // namespace Drivlo
