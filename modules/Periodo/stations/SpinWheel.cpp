/*
 * Lets a finger spin and brake a wheel whose speed may exceed what the physics is given. OnTouch
 * only picks the finger; each physics step then follows it, applies friction, splits the speed
 * into a physical and an extra part, and turns wheel, blob holder and gravity to match. The
 * smaller parts at the end read speed or rotation from the wheel's instance and turn, shake,
 * crackle or light up by it.
 */
#include "engine/animation/Animation.h"
#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/stations/SpinnerController.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Periodo {

void SpinWheel::Fields(FieldVisitor& f) {
  f("BlobHolder", BlobHolder), f("FingerEmitter", FingerEmitter), f("MaxVelocity", MaxVelocity);
  f("maxPhysicsVelocity", maxPhysicsVelocity), f("fingerFriction", fingerFriction);
  f("introGeneralFriction", introGeneralFriction), f("actualGeneralFriction", actualGeneralFriction);
}

void SpinWheel::OnStart() {
  body_ = Get<Toolkit::B2DBody>();
  // Must be read before the first TurnWorld, which overwrites the world's gravity with a turned
  // copy of this one.
  orgGravity_ = Toolkit::B2DModule::Periodo().Instance->Gravity;
  // The introductory friction holds until a finger is first followed; FollowFinger then switches
  // to the actual one for good.
  generalFriction_ = introGeneralFriction;
  RoradeVoriz::Instance()->AddTouchDelegate({this, &SpinWheel::OnTouch}, TouchPriority::GUI);
}

float SpinWheel::GetTouchAngle() {
  lastTouchPos_ = touch_->ScreenPositionAtDepthOnPlane(Owner().Position().z);
  const Vector3 way = lastTouchPos_ - Owner().Position();
  // The negated y makes the angle grow clockwise, opposite to the wheel's own rotation.
  // FollowFinger relies on that in its signs.
  return std::atan2(-way.y, way.x) * kRadToDeg;
}

// A finger may also slide onto the wheel. One that holds the blob stays with it.
void SpinWheel::OnTouch(const TouchList& touches) {
  if (touch_) {
    if (touch_->Ended()) touch_ = {};
    return;
  }
  for (STTouch* touch : touches) {
    if (touch->Ended() || touch->Used || !HeldTouch::Hits(*touch, *Get<Collider3D>())) continue;
    touch_ = touch;
    // Taken at once, so the first step measures only the finger's movement since the grab and not
    // a leap from an older angle.
    lastAngle_ = GetTouchAngle();
    return;
  }
}

void SpinWheel::Brake(float angle) {
  if (AnglureVelocity == 0) return;
  AnglureVelocity = MoveTowards(AnglureVelocity, 0, fingerFriction);
  // Snaps to a standstill within one friction step of zero, after which no sparks are emitted.
  if (std::abs(AnglureVelocity) < fingerFriction) AnglureVelocity = 0;
  if (AnglureVelocity == 0) return;
  isBreaking = true;
  FingerEmitter->emission.enabled = true;
  // The power keeps sparks rare at low speed: at half of MaxVelocity the rate is about 18, at full
  // speed 100.
  FingerEmitter->emission.rateOverTime = 100 * std::pow(std::abs(AnglureVelocity / MaxVelocity), 2.5f);
  FingerEmitter->Owner().SetPosition({lastTouchPos_.x, lastTouchPos_.y, FingerEmitter->Owner().Position().z});
  FingerEmitter->Owner().SetEulerAngles({AnglureVelocity > 0 ? -angle : 180 - angle, 90, 0});
}

void SpinWheel::FollowFinger() {
  static constexpr float kPush = 0.03f;
  generalFriction_ = actualGeneralFriction;
  const float angle = GetTouchAngle(), turned = DeltaAngle(lastAngle_, angle);
  lastAngle_ = angle;
  // Opposite signs mean that finger and wheel move the same way, since their angles grow in
  // opposite directions. A finger that rests or resists has to do so for 11 steps in a row before
  // it brakes.
  if (turned != 0 && (turned >= 0) == (AnglureVelocity < 0)) {
    breakBuffer_ = 0;
  } else if (++breakBuffer_ > 10 && HeldTouch::Hits(*touch_, *Get<Collider3D>())) {
    Brake(angle);
  }
  // Each degree the finger turns changes the speed by 0.03, so 10 degrees clockwise take off 0.3
  // radians a second.
  AnglureVelocity = Clamp(AnglureVelocity - kPush * turned, -MaxVelocity, MaxVelocity);
}

void SpinWheel::UpdateVelocitys() {
  if (AnglureVelocity != 0) AnglureVelocity -= Sign(AnglureVelocity) * generalFriction_;
  // Without this, friction would carry a small speed past zero and back forever.
  if (std::abs(AnglureVelocity) < std::max(0.0001f, generalFriction_)) AnglureVelocity = 0;
  const float physical = Clamp(AnglureVelocity, -maxPhysicsVelocity, maxPhysicsVelocity);
  // With the default limits a speed of 10 is split into 3 for the body and 7 for extraRotation_,
  // and Percent becomes 10 / 22, about 0.45.
  extraVelocity_ = AnglureVelocity - physical;
  Toolkit::B2D::SetAngularVelocity(body_->body, physical);
  Percent = std::abs(AnglureVelocity / MaxVelocity);
}

void SpinWheel::OnStep() {
  if (touch_ && touch_->Ended()) touch_ = {};
  // Cleared every step, before FollowFinger, because Brake sets both again only while it is really
  // braking.
  FingerEmitter->emission.enabled = isBreaking = false;
  if (touch_ && !touch_->Used) FollowFinger();
  UpdateVelocitys();
  extraRotation_ += extraVelocity_ * Time::FixedDeltaTime();
  // Once it is slow again, the blob comes to stand upright.
  const float upright = std::round(extraRotation_ / (2 * kPi)) * 2 * kPi;
  // Heads for the nearest whole turn at one radian a second: from 7 radians back to 6.28, in about
  // 0.7 seconds.
  if (extraVelocity_ == 0) extraRotation_ = MoveTowards(extraRotation_, upright, Time::FixedDeltaTime());
  TurnWorld();
}

// Too fast for the physics: the rest turns the picture, and what is down.
void SpinWheel::TurnWorld() {
  TotalRotation = (Toolkit::B2D::GetAngle(body_->body) + extraRotation_) * kRadToDeg;
  Owner().SetEulerAngles({0, 0, TotalRotation});
  if (BlobHolder) BlobHolder->SetEulerAngles({0, 0, extraRotation_ * kRadToDeg});
  Toolkit::B2DWorld& world = *Toolkit::B2DModule::Periodo().Instance;
  // Turned against the extra rotation, so that once BlobHolder has turned the picture, down is
  // down on the screen again. It starts from orgGravity_ each time, so nothing accumulates.
  world.Gravity = (Quaternion::Euler(0, 0, -extraRotation_ * kRadToDeg) * Vector3(orgGravity_)).XY();
  Toolkit::B2D::SetGravity(world.World(), world.Gravity);
}

// --- What turns with it

void SmallSpinWheel::OnFrame() {
  Owner().SetLocalEulerAngles({0, 0, 1.2f * SpinWheel::Instance()->TotalRotation});
}
void SpinStrap::OnFrame() {
  // Squared, so the strap hardly shakes until the wheel is fast: half speed gives a quarter of the
  // full 0.1.
  const float shake = SpinWheel::Instance()->Percent * SpinWheel::Instance()->Percent;
  Owner().SetPosition(orgPos_ + Vector3(RandomOf(0.1f) * shake, RandomOf(0.1f) * shake));
}

void SpinSparkSounds::OnStart() {
  for (const char* sound : {"spark1", "spark2", "spark3"}) AudioManager::PreLoad(sound);
  SetEnabled(false);
}
void SpinSparkSounds::Begin() {
  timer_ = 0;
  SetEnabled(true);
}
void SpinSparkSounds::OnFrame() {
  if (burstTimes.empty()) return;
  timer_ += Time::DeltaTime();
  if (timer_ < burstTimes[currentBurst_]) return;
  // One burst in three stays silent, which keeps the loop from sounding mechanical.
  if (Random::Range(0, 3) != 0)
    AudioManager::Play("spark" + std::to_string(Random::Range(1, 4)), Random::Range(0.9f, 1.1f));
  if (++currentBurst_ < burstTimes.size()) return;
  currentBurst_ = 0;
  // Subtracting instead of zeroing keeps the rhythm: with a loop of 4 seconds and a last burst at
  // 3.5, the timer goes to about -0.5, and a first burst at 0.2 follows 0.7 seconds later.
  timer_ -= loopDuration;
}

void SpinEffect::Show(bool show) {
  active_ = show;
  Ref<SpinSparkSounds> sounds = Get<SpinSparkSounds>();
  if (sounds) show ? sounds->Begin() : sounds->SetEnabled(false);
  for (SceneObject* child : Owner().Children()) {
    Ref<ParticleSystem> particles = child->Get<ParticleSystem>();
    if (particles) {
      show ? particles->Play() : particles->Stop();
      continue;
    }
    child->SetActive(show);
    if (Ref<Animation> animation = child->Get<Animation>())
      show ? void(animation->Play()) : animation->Stop();
  }
}
void SpinEffect::OnFrame() {
  const bool isFast = std::abs(SpinWheel::Instance()->AnglureVelocity) > VelocityLimit;
  // Acts only on a change; otherwise sounds and particles would be started anew every frame.
  if (isFast != active_) Show(isFast);
}

}  // namespace Periodo
