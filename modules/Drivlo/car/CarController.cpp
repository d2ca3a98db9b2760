#include "modules/Drivlo/car/CarController.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"

using namespace engine;

namespace Drivlo {

static constexpr float kFastestTurn = 2.7f;  // radians a second

void CarController::Fields(FieldVisitor& f) {
  f("m_AxleInfos", axleInfos), f("m_Frame", m_Frame), f("m_MaxSteeringAngle", maxSteeringAngle),
      f("m_MaxAcceleration", maxAcceleration);
  f("m_BrakeSpeed", brakeSpeed), f("m_DownForce", downForce), f("m_TopSpeed", topSpeed),
      f("m_Acceleration", acceleration);
  f("m_Grip", grip);
}

void CarController::OnCreate() {
  rb_ = Get<Rigidbody3D>();
  // Higher, it would lie on its roof; lower, it would stand on its tail at each bump.
  rb_->SetCenterOfMass({0, 0.7f, 0});
  for (const AxleInfo& axle : axleInfos) Wheels.insert(Wheels.end(), {axle.leftWheel, axle.rightWheel});
}

void CarController::SetSteeringAndMotor(float motor, float steering, float brake) {
  steerInput = steering;
  brakeInput = brake;
  if (brake > 0) {
    RemoveForces();
    motorInput = 0;
  } else
    motorInput += (motor - motorInput) * Clamp01(Time::DeltaTime() * maxAcceleration);
}

// Not in the air: a falling car goes on falling.
void CarController::RemoveForces() {
  if (!IsGrounded() || rb_->IsKinematic()) return;
  float kept = 1 - Clamp01(Time::DeltaTime() * brakeSpeed * gripLeft);
  rb_->SetVelocity(rb_->Velocity() * kept);
  rb_->SetAngularVelocity(rb_->AngularVelocity() * kept);
}

float CarController::Speed() const { return Dot(rb_->Velocity(), Owner().Forward()); }

// --- Every step

// A ray that begins inside the wheel's ball passes it by. Walls are no ground: it would climb them.
bool CarController::TouchesGround(const Vector3& wheel) const {
  constexpr float kSteepest = 0.45f;
  RaycastHit3D ground =
      Physics3D::Raycast({wheel, -Owner().Up()}, wheelRadius_ + 0.3f, {kDefaultQueryLayers, false});
  return ground && ground.normal.y > kSteepest;
}

// An axle in the air neither drives nor steers.
void CarController::FindGround() {
  drives_ = steers_ = false;
  for (size_t i = 0; i < axleInfos.size(); ++i) {
    const AxleInfo& axle = axleInfos[i];
    const bool stands =
        TouchesGround(axle.leftWheel->Position()) || TouchesGround(axle.rightWheel->Position());
    if (i == 0) frontGrounded_ = stands;
    if (i == 1) rearGrounded_ = stands;
    drives_ = drives_ || (stands && axle.motor);
    steers_ = steers_ || (stands && axle.steering);
  }
}

void CarController::OnStep() {
  if (rb_->IsKinematic()) return;
  rb_->AddForce({0, -downForce, 0});
  FindGround();
  if (!IsGrounded()) return;
  Roll(Time::DeltaTime());
  Turn(Time::DeltaTime());
}

void CarController::Roll(float seconds) {
  BounceBack(seconds);
  Vector3 ground = std::exchange(groundVelocity_, {});
  Vector3 forward = Owner().Forward(), right = Owner().Right(), velocity = rb_->Velocity() - ground;
  float speed = Dot(velocity, forward), wanted = motorInput / kFullMotor * topSpeed;
  // Against a wall it pushes gently and doesn't rise, or it would stand on its tail.
  float push = acceleration * gripLeft * (isBlocked_ ? 0.5f : 1);
  float gained = drives_ ? MoveTowards(speed, wanted, push * seconds) - speed : 0;
  float sideways = Dot(velocity, right) * Clamp01(grip * gripLeft * seconds);
  if (std::abs(gained) + std::abs(sideways) > 1e-4f)
    rb_->SetVelocity(ground + velocity + forward * gained - right * sideways);
}

// Wedged in between two things, it springs back and tries the other way.
void CarController::BounceBack(float seconds) {
  constexpr float kPatience = 1, kStill = 1.5f, kBack = 11;
  wedgedFor_ = isBlocked_ && std::abs(Speed()) < kStill ? wedgedFor_ + seconds : 0;
  if (wedgedFor_ < kPatience) return;
  wedgedFor_ = 0;
  slipsTo_ = -slipsTo_;
  rb_->SetVelocity(Owner().Forward() * std::copysign(kBack, -motorInput));
}

void CarController::OnContactStay(const Contact3D& contact) {
  if (contact.otherBody && !contact.otherBody->IsKinematic()) return;
  if (Owner().Up().y < 0.5f)
    Scrape();
  else
    SlipAside(contact);
}

// On its roof or its side it comes to rest, so that somebody can help it.
void CarController::Scrape() { rb_->SetVelocity(rb_->Velocity() * (1 - Clamp01(2 * Time::DeltaTime()))); }

// What stands firm and is pushed against turns it aside: it finds its way round trees and along walls.
void CarController::SlipAside(const Contact3D& contact) {
  constexpr float kSlow = 5, kMiddle = 0.3f;
  if (motorInput == 0 || std::abs(Speed()) > kSlow) return;
  const float ahead = motorInput > 0 ? 1.0f : -1.0f;
  Vector3 met;
  int firm = 0;
  for (int i = 0; i < contact.count; ++i) {
    const Vector3 at = Owner().InverseTransformPoint(contact.points[i].point);
    if (std::abs(contact.points[i].normal.y) > 0.5f || at.z * ahead < 2) continue;  // a ramp, or its side
    met += at;
    ++firm;
  }
  if (firm == 0) return;
  met = met / static_cast<float>(firm);
  // Once it has begun it goes on, so that it gets out of corners.
  if (slipsFor_ <= 0) slipsTo_ = std::copysign(1.0f, std::abs(met.x) < kMiddle ? steerInput : -met.x);
  slipsFor_ = 0.4f;
  isBlocked_ = true;
}

float CarController::WantedTurn() const {
  constexpr float kSlipsAside = 2.4f;
  if (slipsFor_ > 0 && motorInput != 0) return slipsTo_ * std::copysign(kSlipsAside, motorInput);
  const float steering = steers_ ? steerInput : 0;
  return Clamp(Speed() * std::tan(steering * kDegToRad) / axleDistance_, -kFastestTurn, kFastestTurn);
}

void CarController::Turn(float seconds) {
  slipsFor_ -= seconds;
  const Vector3 up = Owner().Up(), right = Owner().Right();
  Vector3 spin = rb_->AngularVelocity();
  const float missing = (WantedTurn() - Dot(spin, up)) * Clamp01(14 * seconds), nods = Dot(spin, right);
  const bool rises = std::exchange(isBlocked_, false) && nods * motorInput < 0;
  if (std::abs(missing) > 1e-4f || rises)
    rb_->SetAngularVelocity(spin + up * missing - right * (rises ? nods : 0));
}

// --- What is seen of it

void CarController::OnFrame() {
  float speed = Speed();
  spin_ = Repeat(spin_ + speed / wheelRadius_ * kRadToDeg * Time::DeltaTime(), 360);
  steerShown_ += (steerInput - steerShown_) * Clamp01(Time::DeltaTime() * 10);
  for (size_t i = 0; i < Wheels.size(); ++i)
    Wheels[i]->SetLocalRotation(Quaternion::Euler(0, axleInfos[i / 2].steering ? steerShown_ : 0, 0) *
                                Quaternion::Euler(spin_, 0, 0));
  Sway(speed);
}

// It leans out of bends, and back when it speeds up.
void CarController::Sway(float speed) {
  float seconds = Time::DeltaTime();
  if (seconds <= 0 || !m_Frame) return;
  float roll =
      IsGrounded() ? Clamp(Dot(rb_->AngularVelocity(), Owner().Up()) * speed * 0.09f, -8.0f, 8.0f) : 0;
  float pitch = Clamp((lastSpeed_ - speed) / seconds * 0.16f, -5.0f, 5.0f);
  lastSpeed_ = speed;
  m_Frame->SetLocalRotation(
      Slerp(m_Frame->LocalRotation(), Quaternion::Euler(pitch, 0, roll), Clamp01(seconds * 7)));
}

}  // namespace Drivlo
