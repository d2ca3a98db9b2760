/*
 * Turns a finger on the lever into motion and feedback in the cab. ElevatorControllBox springs the
 * lever after the finger and offers its angle as -1 to 1 while a finger holds it. ElevatorShaking
 * rattles its parts by the size of that value, and ElevatorImpact swings the cab for a moment.
 * ElevatorHinter asks the control box for a wiggle. For bumps and wiggles a time below zero means
 * idle, and zero or more is the seconds they have run.
 */
#include "modules/Creakhall/basement/elevator/Elevator.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/basement/elevator/BasementElevator.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorAudioHub.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// --- Bumps

void ElevatorImpact::Fields(FieldVisitor& f) {
  f("elevatorPivot", elevatorPivot), f("impactOffset", impactOffset), f("impactRotation", impactRotation);
  f("impactRandomTimeoutRange", impactRandomTimeoutRange);
}

void ElevatorImpact::Setup() {
  origPos_ = elevatorPivot->Position();
  origRotation_ = elevatorPivot->Rotation();
}

void ElevatorImpact::ImpactElevator(Direction direction) {
  // A running bump is not restarted; calls are dropped without a sound until Tick sets the time
  // back to -1.
  if (impactTime_ >= 0) return;
  if (direction == Direction::Random)
    direction = Random::Value() >= 0.5f ? Direction::Left : Direction::Right;
  currentDir_ = direction;
  impactTime_ = 0;
  AudioManager::PlayEffect(Sound(&BasementElevatorAudioHub::elevatorHitObjectMidMovement));
}

void ElevatorImpact::ImpactElevatorRandom() {
  // The velocity is signed with down above zero, so a ride up at full speed, -1, fails this test
  // too.
  if (impactTime_ >= 0 || Time::Now() - impactRandomTime_ <= impactRandomTimeout_ ||
      BasementElevator::Instance()->shaft->GetCurrentVelocityNormalized() <= 0.1f)
    return;
  impactRandomTime_ = Time::Now();
  // The wait is drawn before the coin toss, so a lost toss costs a wait as well; otherwise the
  // toss would be repeated on the next call. A won toss replaces it with 5 seconds.
  impactRandomTimeout_ = Utils::Range(impactRandomTimeoutRange);
  if (Random::Value() < 0.5f) return;
  ImpactElevator(Direction::Random);
  impactRandomTimeout_ = 5;
}

void ElevatorImpact::Tick() {
  static constexpr float SHAKE_OFFSET_MAGNITUDE = 1.5f, SHAKE_ROTATION_MAGNITUDE = 2;
  if (impactTime_ < 0) return;
  if (impactTime_ >= impactOffset.Duration()) {
    impactTime_ = -1;
    return elevatorPivot->SetPosition(origPos_);
  }
  impactTime_ += Time::DeltaTime();
  const float side = currentDir_ == Direction::Left ? -1.0f : 1.0f;
  elevatorPivot->SetPosition(origPos_ +
                             Vector3(side * impactOffset(impactTime_) * SHAKE_OFFSET_MAGNITUDE, 0, 0));
  elevatorPivot->SetRotation(
      origRotation_ *
      Quaternion::AngleAxis(side * impactRotation(impactTime_) * SHAKE_ROTATION_MAGNITUDE, {0, 0, 1}));
}

// --- Rattling

void ElevatorShaking::Fields(FieldVisitor& f) {
  f("elevatorSpeedToIntensity", elevatorSpeedToIntensity), f("shakingParts", shakingParts);
}

void ElevatorShaking::Setup() {
  for (ElevatorShakingPart& part : shakingParts) part.origLocalPos = part.transform->LocalPosition();
}

void ElevatorShaking::Tick() {
  const float lever = std::abs(BasementElevator::Instance()->controllBox->GetBoxDir());
  currentIntensity_ = MoveTowards(currentIntensity_, elevatorSpeedToIntensity(lever), 10 * Time::DeltaTime());
  // The offset is laid on the stored place, not on the last frame's, so the parts cannot wander
  // off.
  for (const ElevatorShakingPart& part : shakingParts)
    part.transform->SetLocalPosition(part.origLocalPos +
                                     Random::InsideSphere() * (currentIntensity_ * part.magnitude));
  if (currentIntensity_ > 0)
    shakingLoop_ = AudioManager::PlayLoop(Sound(&BasementElevatorAudioHub::elevatorShaking), shakingLoop_,
                                          0.0f, currentIntensity_);
}

void Elevator::Fields(FieldVisitor& f) {
  f("shaking", shaking), f("impact", impact);
  f.Operation("ImpactElevator", this, &Elevator::ImpactElevator);
  f.Operation("ImpactElevatorRandom", this, &Elevator::ImpactElevatorRandom);
}

// --- The lever

void ElevatorControllBox::Fields(FieldVisitor& f) {
  f("leverPivot", leverPivot), f("leverCollider", leverCollider), f("targetToAngle", targetToAngle);
  f("leverVibrationStrenght", leverVibrationStrenght), f("shakeTargetCurve", shakeTargetCurve);
  f("spring", spring);
}

void ElevatorControllBox::Setup() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ElevatorControllBox::OnTouch}, STTouchPriority::PLAYER);
}

void ElevatorControllBox::OnTouch(const Toolkit::TouchList& touches) {
  static constexpr float TOUCH_DISTANCE = 1;
  for (STTouch* touch : touches) {
    if (touch->State == STTouchState::Press) {
      const Vector3 finger = touch->ScreenPositionAtDepthOnPlane(leverPivot->Position().z);
      if (Distance(finger, leverCollider->ClosestPoint(finger)) >= TOUCH_DISTANCE) continue;
      touches_.push_back(touch);
      touch->Used = true;
      shakeTime_ = -1;
    } else if (touch->Ended() && std::erase(touches_, Ref<STTouch>(touch)) > 0 && touch->Tapped()) {
      ShakeLever();
    }
  }
}

void ElevatorControllBox::ShakeLever() {
  if (shakeTime_ < 0 && touches_.empty()) shakeTime_ = 0;
}

float ElevatorControllBox::WantedAngle() {
  static constexpr float ANGLE_DEAD_ZONE = 150;
  if (!touches_.empty()) {
    const Vector2 way =
        (touches_[0]->ScreenPositionAtDepthOnPlane(leverPivot->Position().z) - leverPivot->Position()).XY();
    // 0 is a finger straight left, 90 straight above or below, 180 straight right. A finger at
    // (-1, -1) from the pivot gives 45; if the curve returns 45 as well, -way.y makes it +45, and
    // GetBoxDir settles near 45 / 80 = 0.56, downwards.
    const float angle = std::atan2(std::abs(way.y), -way.x) * kRadToDeg;
    // To the right of the pivot, up and down lie close together, so the last target is kept
    // instead of flipping between them.
    if (angle >= ANGLE_DEAD_ZONE) return targetAngle_;
    return Clamp(std::copysign(targetToAngle(angle), -way.y), -MAX_ANGLE, MAX_ANGLE);
  }
  // Without finger or hint the spring pulls back to the middle. During a hint touches_ is empty
  // too, so GetBoxDir stays 0 and the wiggle does not drive the shaft.
  if (shakeTime_ < 0) return 0;
  shakeTime_ += Time::DeltaTime();
  const float angle = shakeTargetCurve(shakeTime_);
  if (shakeTime_ >= shakeTargetCurve.Duration()) shakeTime_ = -1;
  return angle;
}

void ElevatorControllBox::Tick() {
  static constexpr float LEVER_VIBRATION_FREQUENCY = 16, LEVER_VIBRATION_MAGNITUDE = 1.5f;
  targetAngle_ = WantedAngle();
  lever_.Tick(targetAngle_, Time::DeltaTime(), spring);
  // A spring can swing past its target; the clamp keeps GetBoxDir within -1 to 1.
  lever_.value = Clamp(lever_.value, -MAX_ANGLE, MAX_ANGLE);
  // Only the fraction of the second goes into the float, which keeps it precise. 16 is a whole
  // number of swings a second, so the sine joins up where the fraction falls back to 0.
  const auto now = static_cast<float>(std::fmod(Time::Now(), 1.0));
  const float buzz = leverVibrationStrenght(std::abs(lever_.value)) *
                     std::sin(2 * kPi * LEVER_VIBRATION_FREQUENCY * now) * LEVER_VIBRATION_MAGNITUDE;
  leverPivot->SetLocalEulerAngles({0, 0, lever_.value + buzz});
}

// --- The hint

void ElevatorHinter::Setup() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ElevatorHinter::OnTouch}, STTouchPriority::MIN);
}

void ElevatorHinter::Hint() {
  BasementElevator::Instance()->controllBox->ShakeLever();
  shakeTimestamp_ = Time::Now();
}

void ElevatorHinter::OnTouch(const Toolkit::TouchList& touches) {
  for (const STTouch* touch : touches)
    if (touch->Ended() && touch->Tapped() && !touch->Used) Hint();
}

void ElevatorHinter::Tick() {
  static constexpr double SHAKE_TIMEOUT = 20;
  if (BasementElevator::Instance()->controllBox->GetBoxDir() != 0) shakeTimestamp_ = Time::Now();
  // The stamp starts at -18, so the first hint is due once the clock passes 2, and later ones
  // after 20 seconds without use.
  if (Time::Now() - shakeTimestamp_ > SHAKE_TIMEOUT) Hint();
}

}  // namespace Creakhall
