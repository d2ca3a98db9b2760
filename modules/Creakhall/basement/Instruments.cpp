#include "modules/Creakhall/basement/Instruments.h"

#include <cmath>

#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/saves/Achievements.h"

using namespace engine;

namespace Creakhall {

static void PlayAt(AudioManager::Effect BasementAudioHub::*sound, Vector2 place) {
  AudioManager::PlayEffect(Sound(sound), Vector3(place.x, place.y, 0));
}

static Vector2 Limited(Vector2 way, float most) {
  const float length = way.Length();
  return length > most ? way * (most / length) : way;
}

// --- What all parts have in common

void InteractionInstrument::OnTouchStart(Vector2 finger) {
  held_ = true;
  heldFor_ = 0;
  finger_ = finger;
}

void InteractionInstrument::OnTouchEnd() {
  held_ = false;
  touch = nullptr;
  if (heldFor_ < Toolkit::STTouch::timeForTap) OnTap();
}

void InteractionInstrument::FrameLateUpdate(float seconds) {
  if (held_) heldFor_ += seconds;
  beat_ = std::max(0.0f, beat_ - seconds * 2.5f);
  grab_.Tick(held_ ? 0.14f : 0, seconds);
}

// --- Pulled

void InteractionInstrumentDrag::OnTouchStart(Vector2 finger) {
  InteractionInstrument::OnTouchStart(finger);
  if (reach_.alwaysReturnToInitialPosition) pull_ = {};
  pullOnTouchStart_ = pull_;
  returns_ = false;
}

void InteractionInstrumentDrag::OnTouchUpdate(Vector2 finger) {
  pull_ = Limited(pull_ + (finger - finger_) * reach_.axes, reach_.touchDragMaxClamp);
  if (reach_.onlyOutwards && Dot(pull_, tapMoveDirection_) < 0) pull_ = {};
  InteractionInstrument::OnTouchUpdate(finger);
}

void InteractionInstrumentDrag::OnTap() {
  const Vector2 moved = pull_ - pullOnTouchStart_;
  if (Dot(moved, moved) < 0.1f) {
    returns_ = true;
    pull_ = {};
  }
  tap_ = 1;
  tapSide_ = offset_.Length() < 0.1f ? 1.0f : -1.0f;
}

void InteractionInstrumentDrag::Mirror(const InteractionInstrumentDrag& partner) {
  pull_ = partner.pull_ * Vector2(-1, 1);
  returns_ = partner.returns_;
}

void InteractionInstrumentDrag::GoHome(Vector2 bounce, float k) {
  if (reach_.alwaysReturnToInitialPosition || returns_)
    pull_ = {};
  else if (offset_.Length() > reach_.repositionClamp)
    pull_ += (Limited(pull_ * 1000, reach_.repositionClamp / reach_.touchDragMaxClamp) - pull_) * k;
  offset_ += (pull_ + bounce - offset_) * k;
}

void InteractionInstrumentDrag::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  tap_ = std::max(0.0f, tap_ - 4 * seconds);
  if (IsHeld())
    offset_ += (pull_ - offset_) * Clamp01(12 * seconds);
  else
    GoHome(tapMoveDirection_ * (0.6f * tapSide_ * std::sin(kPi * tap_)), Clamp01(6 * seconds));
  x_.Tick(offset_.x, seconds, {400, 15});
  y_.Tick(offset_.y, seconds, {400, 15});
}

// --- The nose wobbles the sound as long as it is held, and more when it is wiggled

void InteractionInstrumentNose::OnTouchEnd() {
  InteractionInstrumentDrag::OnTouchEnd();
  PlayAt(&BasementAudioHub::noseSnapBack, At());
}

void InteractionInstrumentNose::FrameLateUpdate(float seconds) {
  InteractionInstrumentDrag::FrameLateUpdate(seconds);
  if (IsHeld())
    flange_ += (0.6f + 0.4f * Value() - flange_) * Clamp01(8 * seconds);
  else
    flange_ = 0;
}

// --- The eyes

void InteractionInstrumentEye::OnTouchEnd() {
  InteractionInstrumentDrag::OnTouchEnd();
  Achievements::SetAchievementCompleted(Achievements::AchievementsList::eyballSound);
}

void InteractionInstrumentEye::FrameLateUpdate(float seconds) {
  InteractionInstrumentDrag::FrameLateUpdate(seconds);
  const float distance = Offset().Length();
  if (!poppedOut_ && IsHeld() && distance > reach_.repositionClamp - 0.01f) {
    poppedOut_ = true;
    PlayAt(&BasementAudioHub::eyePopOut, At());
  } else if (poppedOut_ && !IsHeld() && distance < reach_.repositionClamp) {
    poppedOut_ = false;
    PlayAt(&BasementAudioHub::eyeSnapBack, At());
  }
}

// --- The brain

static constexpr float kMaxRotation = 70, kSpinSwipe = 0.1f, kSpinRotation = 0.8f;

void InteractionInstrumentSpin::OnTouchStart(Vector2 finger) {
  InteractionInstrument::OnTouchStart(finger);
  swipe_ = 0;
}

// The farther it is twisted, the harder it gets.
void InteractionInstrumentSpin::OnTouchUpdate(Vector2 finger) {
  const float way = finger.x - finger_.x;
  swipe_ += (way - swipe_) * 0.4f;
  const bool farther = way * angleTarget_ > 0;
  angleTarget_ += 45 * way * (farther ? Clamp01(1.15f - std::abs(angleTarget_) / kMaxRotation) : 1);
  InteractionInstrument::OnTouchUpdate(finger);
}

void InteractionInstrumentSpin::Spin(int direction) {
  if (!canSpin || IsSpinning()) return;
  canSpin = false;
  spinDir_ = direction;
  spinTime_ = 0;
}

void InteractionInstrumentSpin::OnTouchEnd() {
  const float turned = angle_ / kMaxRotation;
  if (std::abs(swipe_) > kSpinSwipe)
    Spin(swipe_ < 0 ? 1 : -1);
  else if (std::abs(turned) > kSpinRotation)
    Spin(turned < 0 ? 1 : -1);
  InteractionInstrument::OnTouchEnd();
}

void InteractionInstrumentSpin::OnTap() { Spin(1); }

void InteractionInstrumentSpin::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  if (IsSpinning() && (spinTime_ += seconds / kSpinTime) > 1) {
    spinDir_ = 0;
    spinTime_ = 0;
  }
  if (!IsHeld()) angleTarget_ += (0 - angleTarget_) * Clamp01(10 * seconds);
  angle_ += (angleTarget_ - angle_) * Clamp01(14 * seconds);
}

float InteractionInstrumentSpin::Angle() const {
  const float eased = spinTime_ * spinTime_ * (3 - 2 * spinTime_);
  return angle_ - 1080 * eased * static_cast<float>(spinDir_);
}

float InteractionInstrumentSpin::MasterPitch() const { return std::exp2(angle_ / kMaxRotation * 7 / 12); }

// --- The lid

void InteractionInstrumentTopHead::OnTouchUpdate(Vector2 finger) {
  pull_ = Clamp(pull_ + (finger.y - finger_.y) * (dislocated_ ? 0.25f : 1), -0.15f, kMostPull);
  InteractionInstrument::OnTouchUpdate(finger);
}

void InteractionInstrumentTopHead::OnTouchEnd() {
  InteractionInstrument::OnTouchEnd();
  if (dislocated_ && brain_.IsHeld()) EndDislocation();
  openFor_ = kStaysOpen;
}

void InteractionInstrumentTopHead::EndDislocation() {
  dislocated_ = false;
  if (brain_.IsHeld()) brain_.OnTouchEnd();
  PlayAt(&BasementAudioHub::closeTopHead, At());
}

void InteractionInstrumentTopHead::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  tap_ = std::max(0.0f, tap_ - 4 * seconds);
  if (IsHeld() && !dislocated_ && pull_ > kDistanceToDislocate && tap_ == 0) {
    dislocated_ = true;
    PlayAt(&BasementAudioHub::openTopHead, At());
  }
  const bool inUse = IsHeld() || brain_.IsHeld() || brain_.IsSpinning();
  if (inUse) openFor_ = kStaysOpen;
  if (dislocated_ && (openFor_ -= seconds) < 0) EndDislocation();
  if (!IsHeld() && !dislocated_) pull_ = 0;
  brain_.isAvailableForTouches = dislocated_;
  lift_.Tick((dislocated_ ? kOpenLift : 0) + 0.7f * pull_ + 0.5f * std::sin(kPi * tap_), seconds, {260, 14});
  brainLift_.Tick(dislocated_ ? 0.55f : 0, seconds, {160, 9});
}

}  // namespace Creakhall
