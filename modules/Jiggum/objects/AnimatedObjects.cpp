/*
 * Works out how things move and glow: squash, shaking, angles and light. Triggers set an end time
 * measured in age, and the ticks call their base first and then draw near a target given by that
 * time or by the switch.
 */
#include "modules/Jiggum/objects/AnimatedObjects.h"

#include <cmath>

#include "engine/core/Random.h"
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/objects/JellyObject.h"
#include "toolkit/values/TimeOfDay.h"

using namespace engine;

namespace Jiggum {

static constexpr float kFullTurn = 360, kBreeze = 0.1f, kSquash = 0.75f;

// --- Bed

float BedObject::Sinks() const {
  return IsStillBouncing() ? JObjectHub::Get().BounceAnimCurve((age - bounceTime_) / BOUNCE_DURATION) : 0;
}
Vector2 BedObject::Scale() const {
  const Vector2 scale = JObjectView::Scale();
  return {scale.x, scale.y * (1 - kSquash * Sinks())};
}
Vector2 BedObject::Offset() const {
  // Moves the bed down by half the height it loses, so its foot stays put. At height 2, scale 1
  // and a sink of 0.4 it shrinks to 1.4 and moves down 0.3.
  return {0, -root_->Blueprint->Size.y / 2 * JObjectView::Scale().y * kSquash * Sinks()};
}

// --- What rattles

void ShakingObject::Trigger() {
  JObjectView::Trigger();
  animationEndTime_ = age + 1;
}

void ShakingObject::Tick(float seconds) {
  JObjectView::Tick(seconds);
  Ease(animationSpeed_, age < animationEndTime_ ? 1 : 0, seconds);
  // Drawn anew each tick and scaled by the eased speed, so the rattling swells and dies away.
  shakenBy = Random::Range(turn_.x, turn_.y) * animationSpeed_;
  liftedBy = Random::Range(lift_.x, lift_.y) * animationSpeed_;
}

void ClockObject::Trigger() {
  ShakingObject::Trigger();
  UpdateAngles();
}
void ClockObject::UpdateAngles() {
  const auto minuteOfDay = static_cast<float>(Toolkit::SecondOfDay() / 60);
  // At 15:30 that is 930 minutes: the hour hand stands at 3.5 / 12 of a turn, 105 degrees, and the
  // minute hand at 180.
  hours = std::fmod(minuteOfDay / 60, 12.0f) / 12 * kFullTurn;
  minutes = std::fmod(minuteOfDay, 60.0f) / 60 * kFullTurn;
}

void SteeringWheelObject::Trigger() {
  JObjectView::Trigger();
  animationEndTime_ = age + duration;
}
float SteeringWheelObject::TargetRotation() const {
  // The swing shrinks evenly from 10 to 0 over the duration, and max keeps it at rest afterwards.
  return std::max(animationEndTime_ - age, 0.0f) / duration * 10 * std::sin(age * 10);
}

// --- What follows its switch

float FlagObject::Raised() const { return JObjectHub::Get().FlagAnimCurve(on); }
float DoorOpenObject::Opened() const { return JObjectHub::Get().DoorOpenCurve(on); }

void FridgeObject::Tick(float seconds) {
  DoorOpenObject::Tick(seconds);
  const float draw = Random::Value();
  // Flickers while on: a draw of 0.1 gives 0.2, one of 0.6 the usual 0.66.
  light = !IsOn() ? 0 : draw < 0.25f ? 2 * draw : 0.66f;
}

void LampObject::Tick(float seconds) {
  JObjectView::Tick(seconds);
  field = {on + Random::Range(-0.04f, 0.04f), on + Random::Range(-0.04f, 0.04f)};
}

void TVObject::Tick(float seconds) {
  JObjectView::Tick(seconds);
  Ease(spinSpeed_, IsOn() ? 7.5f : 0, seconds);
  // The speed is in degrees per sixtieth of a second, so 7.5 means 450 degrees a second at any
  // frame rate.
  angle = std::fmod(angle + spinSpeed_ * seconds * 60, kFullTurn);
  light = Random::Range(0.5f, 1.0f);
}

void SpinningObject::Tick(float seconds) {
  JObjectView::Tick(seconds);
  const float wanted = IsOn() ? kFullTurn * REVOLUTIONS_PER_SECOND : 0;
  spinSpeed_ += (wanted - spinSpeed_) * Clamp01(seconds);
  angle = std::fmod(angle + spinSpeed_ * seconds, kFullTurn);
}

void PropellerObject::Tick(float seconds) {
  SpinningObject::Tick(seconds);
  // True when age has passed a multiple of 0.1 by less than this frame: with frames of 0.02, an
  // age of 0.31 fires and 0.33 doesn't.
  if (realm_ && IsOn() && std::fmod(age, kBreeze) < seconds)
    JelliesParticleHub::FireBurst("Breeze", root_->Center());
}

void ToggleFlipObject::Tick(float seconds) {
  JObjectView::Tick(seconds);
  // Runs between -1 and 1, so it passes through zero halfway through a flip.
  Ease(flipState_, IsOn() ? 1 : -1, seconds);
}

}  // namespace Jiggum
