#pragma once
// Drives the car's body by three values: it rolls along its nose, turns as its front wheels stand, and slides
// a little in bends. Its wheels are balls without friction; the grip is made here. What it is pushed
// against turns it aside, so that a child never has to drive back.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/car/CarRig.h"

namespace Drivlo {

class CarController final : public engine::Component, public engine::IContact3DHandler {
 public:
  static constexpr float kFullMotor = 1000;  // the motor value of full speed

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStep() override;
  void OnFrame() override;
  void OnContactStay(const engine::Contact3D& contact) override;

  // The angle in degrees. A brake above 0 switches the motor off.
  void SetSteeringAndMotor(float motor, float steering, float brake);
  void RemoveForces();
  bool IsGrounded() const { return frontGrounded_ || rearGrounded_; }
  bool RearIsGrounded() const { return rearGrounded_; }
  float Speed() const;  // along its nose
  float TopSpeed() const { return topSpeed; }
  bool TouchesGround(const engine::Vector3& wheel) const;
  // For the next step: what its wheels stand on goes that way.
  void StandOnMoving(const engine::Vector3& velocity) { groundVelocity_ = velocity; }

  std::vector<AxleInfo> axleInfos;                       // the front one first; two at least
  std::vector<engine::Ref<engine::SceneObject>> Wheels;  // of all axles, the left one first
  float maxSteeringAngle = 38;
  float motorInput = 0, steerInput = 0, brakeInput = 0;
  float gripLeft = 1;  // less on ice

 private:
  void FindGround();
  void Roll(float seconds);
  void Turn(float seconds);
  float WantedTurn() const;
  void BounceBack(float seconds);
  void Scrape();
  void SlipAside(const engine::Contact3D& contact);
  void Sway(float speed);

  engine::Ref<engine::Rigidbody3D> rb_;
  engine::Ref<engine::SceneObject> m_Frame;  // leans in bends
  float maxAcceleration = 1, brakeSpeed = 10, downForce = 0;
  float topSpeed = 34, acceleration = 26, grip = 5, wheelRadius_ = 0.75f, axleDistance_ = 3.4f;
  engine::Vector3 groundVelocity_;
  float slipsTo_ = 1, slipsFor_ = 0;  // 1 right, -1 left; for so many seconds
  float wedgedFor_ = 0;
  bool frontGrounded_ = false, rearGrounded_ = false, drives_ = false, steers_ = false, isBlocked_ = false;
  float spin_ = 0, steerShown_ = 0, lastSpeed_ = 0;
};

}  // namespace Drivlo
