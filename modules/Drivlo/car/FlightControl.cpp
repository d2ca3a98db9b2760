/*
 * Lets the car glide on wings. activateWings arms them, and OnFrame spreads them if the car is off
 * the ground within a second; from then on it flaps, limits the sinking and steers until the car
 * is grounded. hasWings_ stands for armed and wingsAreOut_ for spread; folding clears both, so the
 * next flight needs arming again. The wind fades in two named routines, each stopping the other
 * before it starts.
 */
#include "modules/Drivlo/car/FlightControl.h"

#include "engine/animation/Animation.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/sounds/MusicPlayer.h"

using namespace engine;

namespace Drivlo {

void QVFlightControl::Fields(FieldVisitor& f) {
  f("m_MaxFallSpeed", maxFallSpeed), f("m_Car_wings", car_wings), f("m_WindAudioSource", windAudioSource),
      f("m_WindVolume", windVolume);
  f("m_CarWingsOut", carWingsOut), f("m_CarWingsIn", carWingsIn), f("m_CarWingsFly", carWingsFly);
  f("m_WingsOut", wingsOut), f("m_WingsIn", wingsIn);
}

void QVFlightControl::OnStart() {
  rb_ = Get<Rigidbody3D>();
  moves_ = car_wings->Get<Animation>();
}

void QVFlightControl::activateWings() {
  hasWings_ = true;
  lastWingActivationTime_ = Time::Now();
}

// --- Up and down

// Nothing throws it out of sight.
void QVFlightControl::OnStep() {
  constexpr float kCeiling = 12.5f;
  const float climb = rb_->Velocity().y;
  // The push down equals the climb, so it brakes a fast rise gently and ends once the climb is
  // back at 12.5.
  if (Owner().Position().y > kCeiling && climb > kCeiling)
    rb_->AddForce({0, -climb, 0}, ForceMode3D::kAcceleration);
}

void QVFlightControl::OnFrame() {
  if (!hasWings_) return;
  if (!wingsAreOut_ && Time::Now() - lastWingActivationTime_ > 1) {
    hasWings_ = false;
    return;
  }
  if (!cc_) cc_ = Get<CarController>();
  // If the wings are armed but not yet out, StopFlight does nothing and they keep waiting for
  // take-off.
  if (cc_->IsGrounded()) return StopFlight(false, false);
  if (!wingsAreOut_) Spread();
  Flap();
  Vector3 velocity = rb_->Velocity();
  if (velocity.y < maxFallSpeed) rb_->SetVelocity({velocity.x, maxFallSpeed, velocity.z});
  Steer();
}

void QVFlightControl::Spread() {
  wingsAreOut_ = true;
  // Steer measures its time from here, so its first turn is small instead of a jump.
  shutDownTime_ = Time::Now();
  if (QVGameSettings::audioSource()) QVGameSettings::audioSource()->PlayOneShot(wingsOut);
  moves_->CrossFade(carWingsOut);
  StartWind();
  if (QVGameSettings::musicPlayer) QVGameSettings::musicPlayer->startFlightMode();
}

void QVFlightControl::Flap() {
  if (!moves_->IsPlaying(carWingsOut) && !moves_->IsPlaying(carWingsFly)) moves_->Play(carWingsFly);
}

// With its nose up a little, and leaning into the bend. It flies where its nose points.
void QVFlightControl::Steer() {
  // From -1 at the left edge of the screen to 1 at the right. A finger at three quarters of the
  // width gives 0.5, so 0.2 degrees of yaw ahead and a lean of 7.5.
  const float side = Input::MousePosition().x / (static_cast<float>(Screen::Width()) * 0.5f) - 1,
              yaw = Owner().EulerAngles().y;
  const Quaternion wanted = Quaternion::Euler(-10, yaw + 0.4f * side, -15 * side);
  const float share = Clamp01(4 * static_cast<float>(Time::Now() - shutDownTime_));
  shutDownTime_ = Time::Now();
  Owner().SetLocalRotation(Slerp(Owner().LocalRotation(), wanted, share));
  // The velocity is turned by the yaw the body really made, not by the wanted one, so flight and
  // nose stay together.
  const float turned = DeltaAngle(yaw, Owner().EulerAngles().y);
  rb_->SetVelocity(Quaternion::Euler(0, turned, 0) * rb_->Velocity());
  // Any spin left over would turn the body away from the rotation just set.
  rb_->SetAngularVelocity({});
}

void QVFlightControl::StopFlight(bool soundOnly, bool immediate) {
  if (!wingsAreOut_) return;
  // immediate goes before soundOnly and jumps to the end of the folding clip. With soundOnly alone
  // the flags stay set, and the flight goes on without wind.
  if (immediate) {
    moves_->Stop();
    moves_->Play(carWingsIn);
    moves_->State(carWingsIn)->SetNormalizedTime(1);
  } else if (soundOnly) {
    return StopWind();
  } else {
    moves_->CrossFade(carWingsIn);
  }
  if (QVGameSettings::musicPlayer) QVGameSettings::musicPlayer->stopFlightMode();
  if (QVGameSettings::audioSource()) QVGameSettings::audioSource()->PlayOneShot(wingsIn);
  StopWind();
  wingsAreOut_ = hasWings_ = false;
}

// --- The wind

void QVFlightControl::StartWind() {
  windAudioSource->Play();
  // A fade-out still running would stop the source that has just begun to play.
  StopRoutine("FadeWindOut");
  StartRoutine(FadeWindIn(), "FadeWindIn");
}
Routine QVFlightControl::FadeWindIn() {
  fadingIn_ = true;
  fadingOut_ = false;
  // Growth by a factor cannot leave 0, so it starts from at least 0.05. From there to 0.9 takes 60
  // frames.
  windAudioSource->SetVolume(std::max(windAudioSource->Volume(), 0.05f));
  for (; windAudioSource->Volume() < windVolume && fadingIn_; co_await NextFrame())
    windAudioSource->SetVolume(windAudioSource->Volume() * 1.05f);
  windAudioSource->SetVolume(windVolume);
  fadingIn_ = false;
}

void QVFlightControl::StopWind() {
  StopRoutine("FadeWindIn");
  StartRoutine(FadeWindOut(), "FadeWindOut");
}
Routine QVFlightControl::FadeWindOut() {
  fadingIn_ = false;
  fadingOut_ = true;
  // Shrinking never reaches 0 either, so 0.03 ends it, 112 frames after 0.9.
  for (; windAudioSource->Volume() > 0.03f && fadingOut_; co_await NextFrame())
    windAudioSource->SetVolume(windAudioSource->Volume() * 0.97f);
  if (!fadingIn_) {
    windAudioSource->Stop();
    windAudioSource->SetVolume(0);
  }
  fadingOut_ = false;
}

}  // namespace Drivlo
