#pragma once
// A big wheel that a finger spins. It goes on turning, is braked by a finger that rests on it, and winds up
// turns that the machine makes water of.
#include "engine/animation/Curve.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "modules/Greenvat/touch/TouchSystem.h"
#include "toolkit/particles/StrengthBasedParticleSystem.h"

namespace Greenvat {

class CloningMachineWheel : public UpdateManagedBehaviour,
                            public ISetuppable,
                            public ITickable,
                            public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  static constexpr float wheel_radius = 5;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override { Turn(engine::Time::DeltaTime()); }
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }

  float GetAngularSpeed() const { return angularSpeed_; }  // degrees a second, counterclockwise
  float GetNormalizedAngularSpeed() const { return std::abs(angularSpeed_) / maxSpeed; }
  void IncreaseAngularSpeed(float deltaAngularSpeed);
  bool HasTouch() const { return static_cast<bool>(panState_); }
  void Turn(float seconds);
  float wheelSpins = 0;  // stored turns

 private:
  float PanStateToDeltaAngle();
  void FollowFinger(float seconds);
  void Drive(float delta, float seconds);
  void Brake(float seconds);
  void LetGo();
  void Coast(float seconds);
  void DrainSpins();
  void Remember();
  void MoveMachine(float degrees, float seconds);
  void Pump(float degrees);
  void MoveWaves(float seconds);
  void Sound(float seconds);
  void Blur(float seconds);
  void StretchBand();

  engine::Ref<engine::SceneObject> rotationPivot, cogRotationPivot, pumpTransform, waterInPumpTransform,
      waterbubblesPivot, pumpVibratorPivot, rubberBandPivot, rubberGlow;
  // What is seen when it is fast: always, when it turns to the left, and when it turns to the right.
  std::vector<engine::Ref<engine::SceneObject>> blurredRenderers;
  float introAngularSpeed = 20, breakForce = 20, deceleration = 10, maxSpeed = 10, speed = 10,
        cogRotationFactor = 0.8f, pumpFactor = 1, blurStart = 0.4f;
  engine::Curve timeToSpeedMultiplierCurve, timeToBreakForceMultiplierCurve, pumpUpAndDownCurve,
      pumpWaterUpAndDownCurve;
  Toolkit::StrengthBasedParticleSystem waterBubblesParticles;

  HeldTouch panState_;
  float angularSpeed_ = 0, prevAngle_ = 0, movedTouchTime_ = 0, notMovedTouchTime_ = 0, pumpTime_ = 0,
        pumpWaterLevel_ = 0, maxAngularSpeedAchieved_ = 0, maxWheelSpinsAchieved_ = 0, time_ = 0, blur_ = 0;
  bool blurring_ = false;
  Vector3 pumpVibratorOriginalPos_;
  bool hasPlayedBreakSound_ = false;
  SceneAudioHub::Source loopingSource_, breakSource_;
  float waveSpeed_ = 0.5f, waves_ = 0;
};

// Shows how fast the wheel is, and trembles when that is a lot. A poke flicks it.
class CloningMachineMeterArrow : public UpdateManagedBehaviour,
                                 public ISetuppable,
                                 public ITickable,
                                 public ITouchReceiver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;  // it only notes the poke
  void ReceiveTouch(Toolkit::STTouch&) override {}
  int GetTouchPriority() const override { return 2147483647; }

 private:
  engine::Ref<CloningMachineWheel> wheel;
  engine::Ref<engine::SceneObject> meterPivot, meterBoxPivot;
  engine::Curve normalizedWheelSpeedToAngleCurve = engine::Curve::Linear(0, 1);
  float radius = 1, pressedTime_ = -1, roll_ = 0, time_ = 0;
};

}  // namespace Greenvat
