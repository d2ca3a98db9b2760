/*
 * Works out the angle of the toy box's lid each frame and turns the pivot to it. While a finger
 * holds the lid, a spring chases an angle taken from the finger's way; otherwise the status picks
 * a curve over time, and at rest the lid sinks to zero. Touches come in through RegisterTouch and
 * ClearTouch, which only change the status, and Tick does the moving. The change of angle within a
 * frame then drives the sounds.
 */
#include "modules/Creakhall/kitchen/toys/KitchenToyDispenserLid.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"

using namespace engine;

namespace Creakhall {

void KitchenToyDispenserLid::Fields(FieldVisitor& f) {
  f("kitchenLidPivot", kitchenLidPivot), f("openAnimation", openAnimation);
  f("openCloseAnimation", openCloseAnimation), f("closeAnimation", closeAnimation);
  f("tapAnimation", tapAnimation), f("recievedToyAnimation", recievedToyAnimation);
  f("spring", spring), f("rotationToVolume", rotationToVolume);
}

// Every timed movement starts here, because the curves read time_ from zero and blend from the
// angle the lid has at this moment. Setting lidStatus_ alone would make the lid jump.
void KitchenToyDispenserLid::Enter(LidStatus status) {
  lidStatus_ = status;
  time_ = 0;
  startRotation_ = currentRotation_;
}

void KitchenToyDispenserLid::RegisterTouch(STTouch& touch) {
  activeTouch_ = &touch;
  touchStartPos_ = touch.ScreenPositionAtDepthOnPlane(0);
  currentTouchTest_ = 0;
  Enter(LidStatus::Touch);
}

// Only a tap on a lid still in Touch snaps it open; any other ending closes it. The touch is
// dropped last, since the test needs it.
void KitchenToyDispenserLid::ClearTouch() {
  if (activeTouch_ && activeTouch_->Tapped() && IsTouch())
    Enter(LidStatus::Tap);
  else
    ReleaseLid();
  activeTouch_ = nullptr;
}

void KitchenToyDispenserLid::ReleaseLid() {
  Enter(LidStatus::Closing);
  Tracking::CatchTouches("ToyDispenser");
}

// Only a lid at rest nods, so an arriving toy never interrupts a finger, a tap or the closing.
void KitchenToyDispenserLid::PlayRecieveToy() {
  if (lidStatus_ == LidStatus::None) Enter(LidStatus::RecievingToy);
}

// To the right or up, and never at once.
float KitchenToyDispenserLid::GetOpenAnimationTargetAngle() {
  if (!activeTouch_) return 0;
  const Vector3 way = activeTouch_->ScreenPositionAtDepthOnPlane(0) - touchStartPos_;
  // Four units to the right, or about 2.7 up, count as fully open, and the larger share wins. Two
  // units right give 0.5; after 0.4 of the 0.8 seconds the curve is read at 0.25. The time is
  // added up in here, so this must run once a frame.
  const float opened = std::max(Clamp01(way.x * 0.25f), Clamp01(way.y * 0.375f));
  currentTouchTest_ += Time::DeltaTime();
  const Curve& curve = haveBeenOpened_ ? openCloseAnimation : openAnimation;
  return MAX_TARGET_ROTATION * Clamp01(curve(opened * Clamp01(currentTouchTest_ / MIN_OPEN_TIME)));
}

void KitchenToyDispenserLid::FollowFinger() {
  Toolkit::Spring lid{currentRotation_, springVelocity_};
  lid.Tick(GetOpenAnimationTargetAngle(), Time::DeltaTime(), spring);
  // The limit lies above the 140 degrees of the target, which leaves the spring room to swing past
  // it.
  currentRotation_ = Clamp(lid.value, 0.0f, MAX_CURRENT_ROTATION);
  springVelocity_ = lid.speed;
}

void KitchenToyDispenserLid::Tick() {
  const float before = currentRotation_;
  CalculateAndSetRotation();
  kitchenLidPivot->SetLocalEulerAngles({0, 0, currentRotation_});
  Creak(before);
  // Two thresholds keep the choice of curve steady: set above 70 degrees, cleared below 8.4, and
  // unchanged in between.
  if (currentRotation_ > 70) haveBeenOpened_ = true;
  if (currentRotation_ < 8.4f) haveBeenOpened_ = false;
}

void KitchenToyDispenserLid::CalculateAndSetRotation() {
  time_ += Time::DeltaTime();
  if (IsTouch() && activeTouch_ && !activeTouch_->Tapped()) return FollowFinger();
  // The spring's speed belongs to the finger; left over, it would kick the lid at the next touch.
  springVelocity_ = 0;
  if (lidStatus_ == LidStatus::Closing) {
    currentRotation_ = startRotation_ * closeAnimation(time_);
    if (time_ > closeAnimation.Duration()) lidStatus_ = LidStatus::None;
  } else if (lidStatus_ == LidStatus::Tap) {
    // Closing begins from the angle the tap reached, because ReleaseLid goes through Enter.
    if (time_ > tapAnimation.Duration()) return ReleaseLid();
    currentRotation_ = Lerp(startRotation_, MAX_TARGET_ROTATION, Clamp01(tapAnimation(time_)));
  } else if (lidStatus_ == LidStatus::RecievingToy) {
    currentRotation_ = MAX_TARGET_ROTATION * Clamp01(recievedToyAnimation(time_));
    if (time_ > recievedToyAnimation.Duration()) lidStatus_ = LidStatus::None;
  }
  // Not an else: a movement that ended just above comes to rest in the same frame. The clamp keeps
  // a frame longer than 0.2 seconds from overshooting zero.
  if (lidStatus_ == LidStatus::None)
    currentRotation_ = Lerp(currentRotation_, 0, Clamp01(5 * Time::DeltaTime()));
}

void KitchenToyDispenserLid::Creak(float before) {
  const auto open = Sound(&KitchenAudioHub::toyDispenserOpenLoop);
  const float volume = rotationToVolume(std::abs(before - currentRotation_));
  loop_ = AudioManager::PlayLoop(open, loop_, 0.0f, volume);
  currentTime_ += Time::DeltaTime();
  // Clacks when the lid falls through 10 degrees, at most once in half a second. With the default
  // curve a lid closing from 140 bounces back to about 17 degrees and falls through again, and
  // that second time stays silent.
  if (before <= 10 || currentRotation_ > 10 || currentTime_ <= 0.5f) return;
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::toyTapAndShotingDown), 0.0f,
                           open ? open->GetVolume() * std::max(volume, 0.1f) : 1);
  currentTime_ = 0;
}

}  // namespace Creakhall
