#pragma once
// Walks about, turns now and then or where it is stuck, and boxes away whatever stands before it. When the
// car comes near it smashes the ground, and everything around it jumps. Rammed hard it switches off, and on
// again.
#include "engine/physics3d/Contact3D.h"
#include "modules/Drivlo/creatures/Edges.h"
#include "modules/Drivlo/creatures/LivingObject.h"

namespace Drivlo {

class QVRobot final : public QVLivingObject, public engine::IContact3DHandler {
 public:
  enum class RobotState { Off, StartingUp, Working, Turning, Attacking, AvoidingEdge, ShuttingDown };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnContactBegin(const engine::Contact3D& contact) override;
  void doActivate(bool editMode) override;
  void doDeactivate(bool editMode) override;
  bool IsActive() const override { return MyState != RobotState::Off; }
  void SmashGround();  // called by its clip

 private:
  void StartRobot();
  void RobotThink();
  void Work();
  void Punch();
  void ShouldAttack();
  bool IsStuck() const;
  engine::Ref<engine::Rigidbody3D> InFront() const;
  void Show(const std::string& clip, bool atItsEnd = false);
  engine::Routine StartUp();
  engine::Routine ShutDown();
  engine::Routine AttackPlayer();
  engine::Routine TurnThenBackToWork();

  Edges edges_;
  engine::Ref<engine::AudioSource> PunchAudio, EngineAudio;
  Clips workSounds, attackSounds;
  engine::Ref<engine::AudioClip> punchSound, startupSound1, startupSound2, shutdownSound1, shutdownSound2;
  RobotState MyState = RobotState::Off;
  float EdgeOffset = 10, TargetSpeed = 0, RandomTinyRotation = 0, BigTurnSpeed = 0;
  engine::Vector2 BigTurnTimeRange{0.8f, 2}, BigTurnProbabilityRange{4, 10};  // seconds
  float CollisionSpeedForActivation = 15, MinimumSpeedForStuckDetection = 1;
  float attackPlayerDist = 11, attackPlayerForce = 9;
  double timeToCheckIfStuck_ = 0, timeToTurn_ = 0;
  float punchWeight_ = 0, punchWeightChange_ = 0;  // how much it boxes
};

// On its figure, whose clips call it.
class QVRobotAnimEvents final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  void SmashGround();
};

}  // namespace Drivlo
