/*
 * Spins, lifts and tilts a plate from two sources that are added up every frame: the turn of a
 * held finger, followed with a lag, and momentum from letting go or from TryAddForce. The touch
 * methods change targets and speeds; Tick moves the transforms after StepSpin has advanced the
 * momentum. One finger at a time owns the plate through touch_. Setup must have stored the rest
 * position before the first Tick.
 */
#include "modules/Rollmira/plating/SpinningPlate.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

void SpinningPlate::Fields(FieldVisitor& f) {
  f("foodParent", foodParent), f("plateTransform", plateTransform), f("tiltTransform", tiltTransform);
  f("plateCollider", plateCollider), f("liftTime", liftTime), f("dropTime", dropTime),
      f("liftAmount", liftAmount);
  f("spinAngleSpeed", spinAngleSpeed), f("tiltAngleSpeed", tiltAngleSpeed),
      f("minMaxTiltAngle", minMaxTiltAngle);
  f("liftCurve", liftCurve), f("dropCurve", dropCurve), f("soundVolumeCurve", soundVolumeCurve);
  f("soundPitchCurve", soundPitchCurve), f("touchDistMultiplierCurve", touchDistMultiplierCurve);
}

void SpinningPlate::Setup() { home_ = plateTransform->LocalPosition(); }

// --- A finger

float SpinningPlate::AngleOf(const STTouch& touch) const {
  Vector2 way =
      TheGame().cameraManager->mainCamera->WorldToScreen(plateTransform->Position()).XY() - touch.Position;
  return -std::atan2(way.y, way.x) * kRadToDeg;
}

// Near its middle a small movement is a wide angle.
float SpinningPlate::NearnessOf(const STTouch& touch) const {
  Vector2 way =
      TheGame().cameraManager->mainCamera->WorldToScreen(plateTransform->Position()).XY() - touch.Position;
  return touchDistMultiplierCurve(
      Vector2(way.x / static_cast<float>(Screen::Width()), way.y / static_cast<float>(Screen::Height()))
          .Length());
}

bool SpinningPlate::IsTouchingPlate(const STTouch& touch) const {
  RaycastHit3D hit;
  return plateCollider->Raycast(touch.ToRay(), 100, hit);
}

void SpinningPlate::OnTouchStart(STTouch& touch) {
  // While one finger holds the plate, a second is ignored and stays unused. Setting wanted_ to
  // smooth_ drops the lag left from the last drag, so the plate does not creep on under a new
  // finger.
  if (touch_) return;
  touch_ = &touch;
  touch.Used = true;
  autoTarget_ = auto_ = delta_ = 0;
  wanted_ = smooth_;
  previousAngle_ = AngleOf(touch);
  trackingRotationStart_ = plateTransform->Rotation().y;
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->presentation.turntableLift, &touch);
}

void SpinningPlate::OnTouchUpdate(STTouch& touch) {
  if (touch_ != &touch) return;
  // The remainder takes the short way across the seam of atan2: from 170 to -170 the plain
  // difference is -340, the remainder 20.
  float angle = AngleOf(touch), way = std::remainder(angle - previousAngle_, 360.f);
  previousAngle_ = angle;
  wanted_ += way * NearnessOf(touch);
  delta_ = way;
  // Jumps of 90 degrees or more, as when the finger crosses the middle, still turn the plate but
  // add nothing to the sound.
  if (std::abs(way) < 90) soundAmount_ += way;
  tiltVelocity_ += touch.PrevPosition.y - touch.Position.y;
}

void SpinningPlate::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  touch_ = nullptr;
  // This y is a part of the quaternion, not degrees. A touch that leaves the plate as it was is
  // not registered.
  if (std::abs(plateTransform->Rotation().y - trackingRotationStart_) > 0.01f)
    Tracking::RegisterAction(Tracking::PlayerActions::PlateRotation);
  // The last finger step becomes momentum: a step of 5 degrees at nearness 1 adds 20.
  velocity_ = Clamp(velocity_ + delta_ * 4 * NearnessOf(touch), -100.f, 100.f);
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->presentation.turntableDrop, &touch);
}

void SpinningPlate::TryAddForce(float force) {
  if (!touch_) autoTarget_ = Clamp(autoTarget_ + force, -100.f, 100.f);
}

// --- Every frame

static void Fade(float& value, float share) {
  // The share is clamped so that a long frame ends at zero and not beyond it.
  value -= value * Clamp01(share);
  if (std::abs(value) < 0.01f) value = 0;
}

// What was thrown speeds it up little by little.
float SpinningPlate::StepSpin() {
  float seconds = Time::DeltaTime();
  Fade(velocity_, seconds * (touch_ ? 12 : 2));
  // At most 360 per second moves from autoTarget_ into auto_. With a force of 100 and a frame of
  // 0.02 s, 7.2 moves over and fades to 6.48, which turns the plate by 5 * 0.02 * -6.48, about
  // -0.65 degrees.
  float step = std::min(360 * seconds, std::abs(autoTarget_));
  if (autoTarget_ < 0) step = -step;
  autoTarget_ -= step;
  auto_ += step;
  Fade(autoTarget_, seconds);
  Fade(auto_, seconds * 5);
  return spinAngleSpeed * seconds * (velocity_ - auto_);
}

void SpinningPlate::Tick() {
  float seconds = Time::DeltaTime();
  // angle_ can be wrapped freely, but smooth_ chases wanted_, so wrapping one of those alone would
  // send the plate round.
  angle_ = std::fmod(angle_ + StepSpin(), 360.f);
  smooth_ = Lerp(smooth_, wanted_, seconds * 12);
  Fade(tiltVelocity_, seconds * 10);
  lift_ = Clamp01(lift_ + (touch_ ? seconds / liftTime : -seconds / dropTime));
  if (touch_)
    tilt_ += tiltVelocity_ * seconds * tiltAngleSpeed;
  else
    Fade(tilt_, seconds * 12);
  tilt_ = Clamp(tilt_, minMaxTiltAngle.x, minMaxTiltAngle.y);
  // The drop curve is read from 0 at the top to 1 at rest, so its value at 1 decides the resting
  // height.
  float height = (touch_ ? liftCurve(lift_) : dropCurve(1 - lift_)) * liftAmount;
  plateTransform->SetLocalPosition(home_ + Vector3(0, height, 0));
  plateTransform->SetLocalRotation(Quaternion::AngleAxis(angle_ + smooth_, {0, 1, 0}));
  tiltTransform->SetLocalRotation(Quaternion::AngleAxis(tilt_ * lift_, {1, 0, 0}));
  Sound(std::max({std::abs(soundAmount_), std::abs(velocity_), std::abs(auto_)}));
  Fade(soundAmount_, seconds * 10);
}

void SpinningPlate::Sound(float speed) {
  if (speed < 0.05f) return;
  // The handle from the last call goes back in, so that the loop is carried on from frame to
  // frame.
  spinning_ = AudioManager::PlayLoop(TheGame().restaurantAudioHub->presentation.turntableSpinLoop, spinning_,
                                     tiltTransform->Position(), soundVolumeCurve(speed / 80),
                                     soundPitchCurve(speed / 100));
}

}  // namespace Rollmira
