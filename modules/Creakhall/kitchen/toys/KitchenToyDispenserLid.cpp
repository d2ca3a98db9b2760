#include "modules/Creakhall/kitchen/toys/KitchenToyDispenserLid.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "modules/Creakhall/house/Tracking.h"
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"

using namespace engine;

namespace Creakhall {

void KitchenToyDispenserLid::Fields(FieldVisitor& f) {
  f("kitchenLidPivot", kitchenLidPivot), f("openAnimation", openAnimation);
  f("openCloseAnimation", openCloseAnimation), f("closeAnimation", closeAnimation);
  f("tapAnimation", tapAnimation), f("recievedToyAnimation", recievedToyAnimation);
  f("spring", spring), f("rotationToVolume", rotationToVolume);
}

void KitchenToyDispenserLid::Enter(LidStatus status) {
  lidStatus = status;
  time_ = 0;
  startRotation_ = _currentRotation;
}

void KitchenToyDispenserLid::RegisterTouch(STTouch& touch) {
  _activeTouch = &touch;
  _touchStartPos = touch.ScreenPositionAtDepthOnPlane(0);
  _currentTouchTest = 0;
  Enter(LidStatus::Touch);
}

void KitchenToyDispenserLid::ClearTouch() {
  if (_activeTouch && _activeTouch->Tapped() && IsTouch())
    Enter(LidStatus::Tap);
  else
    ReleaseLid();
  _activeTouch = nullptr;
}

void KitchenToyDispenserLid::ReleaseLid() {
  Enter(LidStatus::Closing);
  Tracking::CatchTouches("ToyDispenser");
}

void KitchenToyDispenserLid::PlayRecieveToy() {
  if (lidStatus == LidStatus::None) Enter(LidStatus::RecievingToy);
}

// To the right or up, and never at once.
float KitchenToyDispenserLid::GetOpenAnimationTargetAngle() {
  if (!_activeTouch) return 0;
  const Vector3 way = _activeTouch->ScreenPositionAtDepthOnPlane(0) - _touchStartPos;
  const float opened = std::max(Clamp01(way.x * 0.25f), Clamp01(way.y * 0.375f));
  _currentTouchTest += Time::DeltaTime();
  const Curve& curve = _haveBeenOpened ? openCloseAnimation : openAnimation;
  return MAX_TARGET_ROTATION * Clamp01(curve(opened * Clamp01(_currentTouchTest / MIN_OPEN_TIME)));
}

void KitchenToyDispenserLid::FollowFinger() {
  Toolkit::Spring lid{_currentRotation, _springVelocity};
  lid.Tick(GetOpenAnimationTargetAngle(), Time::DeltaTime(), spring);
  _currentRotation = Clamp(lid.value, 0.0f, MAX_CURRENT_ROTATION);
  _springVelocity = lid.speed;
}

void KitchenToyDispenserLid::Tick() {
  const float before = _currentRotation;
  CalculateAndSetRotation();
  kitchenLidPivot->SetLocalEulerAngles({0, 0, _currentRotation});
  Creak(before);
  if (_currentRotation > 70) _haveBeenOpened = true;
  if (_currentRotation < 8.4f) _haveBeenOpened = false;
}

void KitchenToyDispenserLid::CalculateAndSetRotation() {
  time_ += Time::DeltaTime();
  if (IsTouch() && _activeTouch && !_activeTouch->Tapped()) return FollowFinger();
  _springVelocity = 0;
  if (lidStatus == LidStatus::Closing) {
    _currentRotation = startRotation_ * closeAnimation(time_);
    if (time_ > closeAnimation.Duration()) lidStatus = LidStatus::None;
  } else if (lidStatus == LidStatus::Tap) {
    if (time_ > tapAnimation.Duration()) return ReleaseLid();
    _currentRotation = Lerp(startRotation_, MAX_TARGET_ROTATION, Clamp01(tapAnimation(time_)));
  } else if (lidStatus == LidStatus::RecievingToy) {
    _currentRotation = MAX_TARGET_ROTATION * Clamp01(recievedToyAnimation(time_));
    if (time_ > recievedToyAnimation.Duration()) lidStatus = LidStatus::None;
  }
  if (lidStatus == LidStatus::None)
    _currentRotation = Lerp(_currentRotation, 0, Clamp01(5 * Time::DeltaTime()));
}

void KitchenToyDispenserLid::Creak(float before) {
  const auto open = Sound(&KitchenAudioHub::toyDispenserOpenLoop);
  const float volume = rotationToVolume(std::abs(before - _currentRotation));
  _loop = AudioManager::PlayLoop(open, _loop, 0.0f, volume);
  currentTime += Time::DeltaTime();
  if (before <= 10 || _currentRotation > 10 || currentTime <= 0.5f) return;
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::toyTapAndShotingDown), 0.0f,
                           open ? open->GetVolume() * std::max(volume, 0.1f) : 1);
  currentTime = 0;
}

}  // namespace Creakhall
