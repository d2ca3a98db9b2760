/*
 * Moves and scales a button's picture with a single movement from originalPosition_ to
 * targetPosition_. MoveTo starts it from wherever the picture is. SlideOn then runs it along a
 * curve for coming and going, or Advance runs it with an ease for answers to fingers. OnFrame
 * picks one of the two, and React chooses new targets from the button's state. All of this needs
 * the places that Start works out.
 */
#include "modules/Wildmere/gui/ButtonView.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/motion/Ease.h"

using namespace engine;

namespace Wildmere {

void ButtonView::Fields(FieldVisitor& f) {
  f("PressedAnimationDuration", PressedAnimationDuration), f("HidePosition", HidePosition),
      f("ShowPosition", ShowPosition), f("IgnoreAnimations", IgnoreAnimations);
  f("PressedDisplacement", PressedDisplacement), f("SelectedDisplacement", SelectedDisplacement),
      f("PressedScale", PressedScale);
  f("plate", plate), f("selectedColor", selectedColor);
}

void ButtonView::Start() {
  // Show and Hide may come before OnStart. The places must be taken only once, from where the
  // picture stood before it was first moved.
  if (std::exchange(started_, true)) return;
  button_ = Owner().Parent()->GetBelow<Button>(Inactive::kInclude);
  const Vector3 place = Owner().LocalPosition(), scale = Owner().LocalScale();
  normalPosition_ = place + Vector3(0, ShowPosition * scale.y, 0);
  hidePosition_ = place - Vector3(0, HidePosition * scale.y, 0);
  pressedPosition_ = normalPosition_ + Vector3(0, PressedDisplacement, 0);
  selectedPosition_ = normalPosition_ + Vector3(0, SelectedDisplacement, 0);
  targetPosition_ = originalPosition_ = normalPosition_;
  // From here on this is a finished scale and no longer a factor: 0.9 on a picture of scale 2
  // becomes 1.8. Advance blends it with normalScale_.
  PressedScale *= scale.x;
  normalScale_ = scale.x;
  button_->view = this;
  if (plate) normalColor_ = plate->GetColor();
}

bool ButtonView::FinishedAnimating() const {
  return started_ && Owner().LocalPosition() == targetPosition_ && !pressed_ && !released_;
}

// --- Coming and going

void ButtonView::Slide(const Vector3& to, float duration, const Curve& curve) {
  MoveTo(to, duration);
  introOutroFlag_ = true;
  currentCurve_ = curve;
}
void ButtonView::Show(float duration) {
  Start();
  Owner().SetLocalPosition(hidePosition_);
  Slide(RestPosition(), duration, GuiController::Instance()->buttonIntroCurve);
}
void ButtonView::Hide(float duration) {
  Start();
  Slide(hidePosition_, duration, GuiController::Instance()->buttonOutroCurve);
}
void ButtonView::SlideOn(float seconds) {
  animationTime_ += seconds;
  const float way = currentCurve_(animationTime_ / animationDuration_);
  Owner().SetLocalPosition(originalPosition_ + (targetPosition_ - originalPosition_) * way);
  // Ending the slide also drops a press that it interrupted, so React starts afresh from the
  // button's state.
  if (animationTime_ >= animationDuration_) introOutroFlag_ = pressed_ = false;
}

// --- Answers to fingers

void ButtonView::MoveTo(const Vector3& target, float duration) {
  originalPosition_ = Owner().LocalPosition();
  targetPosition_ = target;
  animationDuration_ = duration;
  animationTime_ = 0;
}

void ButtonView::ColorPlate(float seconds) {
  if (!plate) return;
  selectedLerp_ = MoveTowards(selectedLerp_, button_->Selected ? 1 : 0, 6 * seconds);
  plate->SetColor(Lerp(normalColor_, selectedColor, selectedLerp_));
}

void ButtonView::OnFrame() {
  // Comes before the returns below, so the plate shows the selection even during a slide or with
  // animations ignored.
  ColorPlate(Time::DeltaTime());
  if (IgnoreAnimations) return;
  if (introOutroFlag_) return SlideOn(Time::DeltaTime());
  // After Hide the target remains the hidden place. Without this stop React would find that it
  // differs from the rest position and bring the picture back.
  if (targetPosition_ == hidePosition_) return;
  React();
  Advance(Time::DeltaTime());
}

void ButtonView::React() {
  if (button_->OnPressRelease()) {
    // Only noted here: Advance clears pressed_ once the press movement has had its time, and then
    // the way back starts. A tap of 0.03 seconds still shows the whole 0.1 seconds of the press.
    released_ = true;
  } else if (button_->OnPress()) {
    if (std::exchange(pressed_, true)) return;
    MoveTo(pressedPosition_, 0.1f);
    released_ = false;
  } else if (pressed_ && button_->State() == ButtonState::NORMAL) {
    released_ = true;  // the finger was lifted beside it
  } else if (!pressed_) {
    // The first case is the way back after a press, 0.375 seconds with the default duration of
    // 0.5. The second follows a selection that changed without a press.
    if (std::exchange(released_, false))
      MoveTo(RestPosition(), 0.75f * PressedAnimationDuration);
    else if (!button_->Pressed() && !(RestPosition() == targetPosition_))
      MoveTo(RestPosition(), button_->Selected ? 0.1f : 0.3f);
  }
}

void ButtonView::Advance(float seconds) {
  animationTime_ += seconds;
  if (pressed_ && released_ && animationTime_ >= animationDuration_) pressed_ = false;
  const float way = Ease::BackEaseOut(std::min(animationTime_, animationDuration_), 0, 1,
                                      std::max(animationDuration_, 0.01f));
  Owner().SetLocalPosition(originalPosition_ + (targetPosition_ - originalPosition_) * way);
  // The scale has a clock of its own and reaches its end in 0.05 seconds, however long the
  // movement takes.
  pressedLerp_ = MoveTowards(pressedLerp_, button_->Pressed() ? 1 : 0, 20 * seconds);
  Owner().SetLocalScale(normalScale_ +
                        (PressedScale - normalScale_) * Ease::BackEaseOut(pressedLerp_, 0, 1, 1));
}

}  // namespace Wildmere
