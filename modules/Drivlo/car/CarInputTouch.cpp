/*
 * Turns a held finger or mouse button into motor, steering and brake values, and helps a car that
 * is stuck. Each frame the pointer is read first, since it sets the three values that are then
 * handed to the controller; the checks for a stuck car and a shaken device follow. None of this
 * runs while the editor is active. Apart from that, the body's colliders can become triggers for a
 * while, so that enter and exit calls count what it overlaps.
 */
#include "modules/Drivlo/car/CarInputTouch.h"

#include "engine/animation/Animation.h"
#include "engine/core/Time.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/gui/GuiController.h"

using namespace engine;

namespace Drivlo {

static const std::string kEngineClip = "carenginge";

void QVCarExternalInputTouch::Fields(FieldVisitor& f) {
  f("m_TouchesForwardAngle", TOUCHES_FORWARD_ANGLE), f("m_ResetTime", resetTime),
      f("m_MotionlessThreshold", motionlessThreshold);
  f("m_MotorFactor", motorFactor), f("m_BrakeFactor", brakeFactor), f("m_CarEngine", carEngine),
      f("m_Camera", m_Camera);
}

void QVCarExternalInputTouch::OnCreate() {
  if (carEngine) {
    carEngine->Get<Animation>()->State(kEngineClip)->speed = 0;
    carEngine->Get<Animation>()->Play(kEngineClip);
  }
  // The trigger flags are remembered once, here, so StopNoticingCollisions restores the right ones
  // even if noticing was started twice.
  for (const Ref<Collider3D>& collider : GetAllBelow<Collider3D>(Inactive::kInclude))
    if (&collider->Owner() == &Owner()) colliderTriggerStates_.emplace_back(collider, collider->IsTrigger());
}

void QVCarExternalInputTouch::OnFrame() {
  if (QVEditor::isEditing) return;
  ReadPointer();
  TurnEngine();
  m_CarControl->SetSteeringAndMotor(motorInput_, steerValue_, brakeInput_);
  CheckStuck();
  CheckShake();
}

// Backwards when it reverses.
void QVCarExternalInputTouch::TurnEngine() {
  if (carEngine) carEngine->Get<Animation>()->State(kEngineClip)->speed = m_CarControl->Speed() / 5;
}

// --- The finger

void QVCarExternalInputTouch::ReadPointer() {
  // Letting go, or touching a control, clears only the motor; the steering angle stays as Steer
  // last set it. If the ray meets no ground within 1000 units, motor and steering both keep their
  // last values.
  const bool isDown = Input::MouseHeld(0);
  if (QVGUIController::curTapIndex != -1 || !isDown || Gui::IsControlActive()) {
    motorInput_ = 0;
  } else {
    if (!m_Camera) return;
    const QueryFilter3D ground{QVConstants::Mask(QVConstants::Layers::Ground), false};
    if (RaycastHit3D hit = Physics3D::Raycast(m_Camera->ScreenRay(Input::MousePosition()), 1000, ground))
      Steer(hit.point);
  }
  if (Input::TouchCount() == 0 && !isDown) brakeInput_ = brakeFactor;
}

// A place behind the car and more than 3 units away is reached tail first. The error is then
// measured from the tail and its sign turned, because a car rolling back swings the other way.
// With the nose at 0 and the finger at 150 degrees, the tail is at 180, the error of -30 becomes
// 30, and the wheels turn 24 degrees to the right.
void QVCarExternalInputTouch::Steer(const Vector3& to) {
  const Vector3 way = to - Owner().Position();
  const float yaw = Owner().EulerAngles().y, wanted = std::atan2(way.x, way.z) * kRadToDeg;
  const Quaternion toward = Quaternion::Euler(0, wanted, 0);
  const float turn = Owner().Rotation() == toward ? 0 : Angle(Owner().Rotation(), toward);
  const bool isBehind = way.Length() > 3 && turn > TOUCHES_FORWARD_ANGLE;
  driveDirection = isBehind ? -1 : 1;
  const float missing = DeltaAngle(isBehind ? yaw + 180 : yaw, wanted) * driveDirection;
  steerValue_ = Clamp(missing * 0.8f, -m_CarControl->maxSteeringAngle, m_CarControl->maxSteeringAngle);
  // With the rear axle in the air it gets 0.3 of the motor, forwards even if the place lies
  // behind.
  motorInput_ = (m_CarControl->RearIsGrounded() ? driveDirection : 0.3f) * motorFactor;
  brakeInput_ = 0;
}

// --- Back onto its wheels

// While the editor has the car, it waits or falls, and needs no help.
void QVCarExternalInputTouch::CheckStuck() {
  if (QVEditor::buttonInputSystemBusy) {
    stuckWithWheelsUpTimer_ = stuckWithWheelsDownTimer_ = 0;
    return;
  }
  const bool moves = Get<Rigidbody3D>()->Velocity().Length() >= motionlessThreshold,
             stands = m_CarControl->RearIsGrounded();
  // This timer restarts as soon as the car moves or its rear axle stands, so only unbroken
  // stillness adds up.
  stuckWithWheelsUpTimer_ = moves || stands ? 0 : stuckWithWheelsUpTimer_ + Time::DeltaTime();
  if (!moves && stands && Input::MouseHeld(0) && QVGUIController::curTapIndex == -1)
    stuckWithWheelsDownTimer_ += Time::DeltaTime();
  if (std::max(stuckWithWheelsUpTimer_, stuckWithWheelsDownTimer_) > resetTime) Unstick();
}

void QVCarExternalInputTouch::Unstick() {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  // LiftFree makes the body kinematic, so this also keeps a second lift from starting while one
  // runs.
  if (body->IsKinematic()) return;
  stuckWithWheelsUpTimer_ = stuckWithWheelsDownTimer_ = 0;
  body->SetVelocity({});
  body->SetAngularVelocity({});
  StartRoutine(LiftFree());
}

// The editor may take the car meanwhile: then it is left as it is.
Routine QVCarExternalInputTouch::LiftFree() {
  constexpr float kSeconds = 0.8f, kRise = 3.2f, kPush = 10000;
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  const Vector3 from = Owner().Position(), to = from + Vector3(0, kRise, 0);
  const Quaternion lying = Owner().Rotation(), upright = Quaternion::Euler(0, Owner().EulerAngles().y, 0);
  body->SetIsKinematic(true);
  for (float elapsed = 0; elapsed <= kSeconds && !QVEditor::isEditing && !QVEditor::buttonInputSystemBusy;
       elapsed += Time::DeltaTime()) {
    Owner().SetPosition(Lerp(from, to, elapsed / kSeconds));
    Owner().SetRotation(Slerp(lying, upright, elapsed / kSeconds));
    co_await NextFrame();
  }
  QVGameSettings::SetUpsideDown(false);
  if (QVEditor::isEditing || QVEditor::buttonInputSystemBusy) co_return;
  // The loop can end before the blend reaches 1, so the rotation is set exactly before the body
  // moves freely again.
  Owner().SetRotation(upright);
  body->SetIsKinematic(false);
  body->AddForce(Owner().Forward() * kPush, ForceMode3D::kImpulse);
}

// Who shakes the device makes it hop.
void QVCarExternalInputTouch::CheckShake() {
  shakeTimer_ += Time::DeltaTime();
  // Between 60 and 120 degrees of tilt the flag keeps its last value, so it doesn't flicker for a
  // car on its side.
  if (std::abs(Owner().Up().y) > 0.5f) QVGameSettings::SetUpsideDown(Owner().Up().y < 0);
  if (shakeTimer_ <= 2 || std::abs(Input::Acceleration().z) <= 1.5f) return;
  shakeTimer_ = 0;
  Get<Rigidbody3D>()->AddForce(Owner().Forward() * 10000 + Owner().Up() * 40000, ForceMode3D::kImpulse);
}

// --- What it stands in

void QVCarExternalInputTouch::StartNoticingCollisions() {
  collisionCount = 0;
  noticeCollisions_ = true;
  for (const auto& [collider, wasTrigger] : colliderTriggerStates_) collider->SetIsTrigger(true);
}
void QVCarExternalInputTouch::StopNoticingCollisions() {
  // The flag falls first, so exits that come from restoring the colliders no longer change the
  // count.
  noticeCollisions_ = false;
  for (const auto& [collider, wasTrigger] : colliderTriggerStates_) collider->SetIsTrigger(wasTrigger);
}
void QVCarExternalInputTouch::OnTriggerEnter(Collider3D& other) {
  if (noticeCollisions_ && !other.IsTrigger() && other.Owner().Layer() != QVConstants::Layers::PaintLayer)
    ++collisionCount;
}
void QVCarExternalInputTouch::OnTriggerExit(Collider3D& other) {
  if (noticeCollisions_ && !other.IsTrigger() && other.Owner().Layer() != QVConstants::Layers::PaintLayer)
    --collisionCount;
}

}  // namespace Drivlo
