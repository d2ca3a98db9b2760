#include "modules/Drivlo/car/FlightControl.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

static constexpr float kCeiling = 12.5f;  // height, and the fastest climb above it

void QVFlightControl::Fields(FieldVisitor& f) {
  f("m_LeftWing", m_LeftWing), f("m_RightWing", m_RightWing), f("m_MaxFallSpeed", maxFallSpeed),
      f("m_Wind", m_Wind);
}

void QVFlightControl::activateWings() {
  hasWings = true;
  lastWingActivationTime = Time::Now();
}

void QVFlightControl::Spread() {
  wingsAreOut = true;
  QVGameSettings::Play("Sounds/wings_out", 0.6f);
  if (MusicPlayer8bars::Instance) MusicPlayer8bars::Instance->startFlightMode();
}
void QVFlightControl::StopFlight() {
  hasWings = false;
  if (!std::exchange(wingsAreOut, false)) return;
  QVGameSettings::Play("Sounds/wings_in", 0.5f);
  if (MusicPlayer8bars::Instance) MusicPlayer8bars::Instance->stopExtraMusicLayer();
}

void QVFlightControl::BrakeAtCeiling() {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  float climb = body->Velocity().y;
  if (Owner().Position().y > kCeiling && climb > kCeiling)
    body->AddForce({0, -climb, 0}, ForceMode3D::kAcceleration);
}

void QVFlightControl::OnStep() {
  if (Get<Rigidbody3D>()->IsKinematic()) return;
  BrakeAtCeiling();
  if (!hasWings) return;
  bool isGrounded = Get<CarController>()->IsGrounded();
  if (wingsAreOut && isGrounded) return StopFlight();
  if (!wingsAreOut && Time::Now() - lastWingActivationTime > 1) return StopFlight();
  if (isGrounded) return;
  if (!wingsAreOut) Spread();
  Glide();
}

// With its nose up a little, leaning into the bend that it flies.
void QVFlightControl::Glide() {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  float seconds = Time::DeltaTime(),
        side = Clamp(2 * Input::MousePosition().x / static_cast<float>(Screen::Width()) - 1, -1.0f, 1.0f);
  float turn = 24 * side * seconds, yaw = Owner().EulerAngles().y + turn;
  Vector3 velocity = Quaternion::Euler(0, turn, 0) * body->Velocity();
  velocity.y = std::max(velocity.y, maxFallSpeed);
  body->SetVelocity(velocity);
  body->SetAngularVelocity({});
  Owner().SetRotation(
      Slerp(Owner().Rotation(), Quaternion::Euler(-10, yaw, -15 * side), Clamp01(4 * seconds)));
}

void QVFlightControl::OnFrame() {
  spread_ = MoveTowards(spread_, wingsAreOut ? 1 : 0, Time::DeltaTime() * 4);
  m_Wind->Get<AudioSource>()->SetVolume(spread_ * 0.9f);
  float flap = std::sin(static_cast<float>(Time::Now() * 9)) * 9;
  for (const Ref<SceneObject>& wing : {m_LeftWing, m_RightWing}) {
    wing->SetActive(spread_ > 0);
    wing->SetLocalScale({std::max(spread_, 0.01f), 1, 1});
    wing->SetLocalRotation(Quaternion::Euler(0, 0, wing == m_LeftWing ? -flap : flap));
  }
}

}  // namespace Drivlo
