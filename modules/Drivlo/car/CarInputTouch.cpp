#include "modules/Drivlo/car/CarInputTouch.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventSystem.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "modules/Drivlo/system/Layers.h"

using namespace engine;

namespace Drivlo {

void QVCarExternalInputTouch::Fields(FieldVisitor& f) {
  f("m_TouchesForwardAngle", TOUCHES_FORWARD_ANGLE), f("m_ResetTime", resetTime),
      f("m_MotionlessThreshold", motionlessThreshold);
  f("m_MotorFactor", motorFactor), f("m_BrakeFactor", brakeFactor);
}
void QVCarExternalInputTouch::OnCreate() { m_CarControl = Get<CarController>(); }

void QVCarExternalInputTouch::OnFrame() {
  if (Get<Rigidbody3D>()->IsKinematic()) return;  // it is being lifted
  Ref<Camera> camera = Camera::Main();
  if (!TakesPointer()) {
    motorInput = 0;
    if (!Input::MouseHeld(0)) brakeInput = brakeFactor;
  } else if (RaycastHit3D ground = camera ? Physics3D::Raycast(camera->ScreenRay(Input::MousePosition()),
                                                               1000, {Layer::GroundMask, false})
                                          : RaycastHit3D()) {
    Steer(ground.point);
  }
  m_CarControl->SetSteeringAndMotor(motorInput, steerValue, brakeInput);
  CheckStuck();
  CheckShake();
}

// --- The finger

bool QVCarExternalInputTouch::IsOnCar() const {
  Ref<Camera> camera = Camera::Main();
  RaycastHit3D hit = camera ? Physics3D::Raycast(camera->ScreenRay(Input::MousePosition()), 1000,
                                                 {kDefaultQueryLayers, false})
                            : RaycastHit3D();
  return hit && hit.collider->Owner().IsBelow(Owner());
}

bool QVCarExternalInputTouch::TakesPointer() {
  if (Input::MouseWentDown(0)) {
    Ref<EventSystem> buttons = EventSystem::Current();
    pointerIsTaken_ = buttons && buttons->IsPointerOverObject();
    if (!pointerIsTaken_ && IsOnCar()) {
      pointerIsTaken_ = true;
      Honk();
    }
  }
  return Input::MouseHeld(0) && !pointerIsTaken_;
}

void QVCarExternalInputTouch::Honk() { QVGameSettings::Play("Sounds/horn", 0.8f); }

void QVCarExternalInputTouch::Steer(const Vector3& to) {
  Vector3 way = to - Owner().Position();
  float yaw = Owner().EulerAngles().y, wanted = std::atan2(way.x, way.z) * kRadToDeg;
  bool isBehind = way.Length() > 3 && std::abs(DeltaAngle(yaw, wanted)) > TOUCHES_FORWARD_ANGLE;
  driveDirection = isBehind ? -1 : 1;
  float missing = DeltaAngle(isBehind ? yaw + 180 : yaw, wanted) * driveDirection;
  steerValue = Clamp(missing * 0.8f, -m_CarControl->maxSteeringAngle, m_CarControl->maxSteeringAngle);
  motorInput = (m_CarControl->RearIsGrounded() ? driveDirection : 0.3f) * motorFactor;
  brakeInput = 0;
}

// --- Back onto its wheels

void QVCarExternalInputTouch::CheckStuck() {
  bool moves = Get<Rigidbody3D>()->Velocity().Length() >= motionlessThreshold,
       stands = m_CarControl->RearIsGrounded();
  stuckWithWheelsUpTimer = moves || stands ? 0 : stuckWithWheelsUpTimer + Time::DeltaTime();
  if (!moves && stands && Input::MouseHeld(0) && !pointerIsTaken_)
    stuckWithWheelsDownTimer += Time::DeltaTime();
  if (std::max(stuckWithWheelsUpTimer, stuckWithWheelsDownTimer) > resetTime) Unstick();
}

void QVCarExternalInputTouch::Unstick() {
  stuckWithWheelsUpTimer = stuckWithWheelsDownTimer = 0;
  StartRoutine(LiftFree(), "Unstick");
}

Routine QVCarExternalInputTouch::LiftFree() {
  constexpr float kSeconds = 0.8f;
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  body->SetVelocity({});
  body->SetAngularVelocity({});
  body->SetIsKinematic(true);
  Vector3 from = Owner().Position();
  Quaternion lying = Owner().Rotation(), upright = Quaternion::Euler(0, Owner().EulerAngles().y, 0);
  for (float elapsed = 0; elapsed < kSeconds; co_await NextFrame()) {
    elapsed += Time::DeltaTime();
    Owner().SetPosition(from + Vector3(0, 3.2f, 0) * Clamp01(elapsed / kSeconds));
    Owner().SetRotation(Slerp(lying, upright, elapsed / kSeconds));
  }
  body->SetIsKinematic(false);
  body->AddForce(Owner().Forward() * 10000, ForceMode3D::kImpulse);
}

// Who shakes the device makes it hop.
void QVCarExternalInputTouch::CheckShake() {
  shakeTimer += Time::DeltaTime();
  if (shakeTimer <= 2 || std::abs(Input::Acceleration().z) <= 1.5f) return;
  shakeTimer = 0;
  Get<Rigidbody3D>()->AddForce(Owner().Forward() * 10000 + Owner().Up() * 40000, ForceMode3D::kImpulse);
}

}  // namespace Drivlo
