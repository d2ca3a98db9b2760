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
}

void ButtonView::Start() {
  if (std::exchange(started, true)) return;
  button = Owner().Parent()->GetBelow<Button>(Inactive::kInclude);
  const Vector3 place = Owner().LocalPosition(), scale = Owner().LocalScale();
  normalPosition = place + Vector3(0, ShowPosition * scale.y, 0);
  hidePosition = place - Vector3(0, HidePosition * scale.y, 0);
  pressedPosition = normalPosition + Vector3(0, PressedDisplacement, 0);
  selectedPosition = normalPosition + Vector3(0, SelectedDisplacement, 0);
  targetPosition = originalPosition = normalPosition;
  PressedScale *= scale.x;
  normalScale = scale.x;
  button->view = this;
}

bool ButtonView::FinishedAnimating() const {
  return started && Owner().LocalPosition() == targetPosition && !pressed && !released;
}

// --- Coming and going

void ButtonView::Slide(const Vector3& to, float duration, const Curve& curve) {
  MoveTo(to, duration);
  introOutroFlag = true;
  currentCurve = curve;
}
void ButtonView::Show(float duration) {
  Start();
  Owner().SetLocalPosition(hidePosition);
  Slide(RestPosition(), duration, GuiController::Instance()->buttonIntroCurve);
}
void ButtonView::Hide(float duration) {
  Start();
  Slide(hidePosition, duration, GuiController::Instance()->buttonOutroCurve);
}
void ButtonView::SlideOn(float seconds) {
  animationTime += seconds;
  const float way = currentCurve(animationTime / animationDuration);
  Owner().SetLocalPosition(originalPosition + (targetPosition - originalPosition) * way);
  if (animationTime >= animationDuration) introOutroFlag = pressed = false;
}

// --- Answers to fingers

void ButtonView::MoveTo(const Vector3& target, float duration) {
  originalPosition = Owner().LocalPosition();
  targetPosition = target;
  animationDuration = duration;
  animationTime = 0;
}

void ButtonView::OnFrame() {
  if (IgnoreAnimations) return;
  if (introOutroFlag) return SlideOn(Time::DeltaTime());
  if (targetPosition == hidePosition) return;
  React();
  Advance(Time::DeltaTime());
}

void ButtonView::React() {
  if (button->OnPressRelease()) {
    released = true;
  } else if (button->OnPress()) {
    if (std::exchange(pressed, true)) return;
    MoveTo(pressedPosition, 0.1f);
    released = false;
  } else if (!pressed) {
    if (std::exchange(released, false))
      MoveTo(RestPosition(), 0.75f * PressedAnimationDuration);
    else if (!button->Pressed() && !(RestPosition() == targetPosition))
      MoveTo(RestPosition(), button->Selected ? 0.1f : 0.3f);
  }
}

void ButtonView::Advance(float seconds) {
  animationTime += seconds;
  if (pressed && released && animationTime >= animationDuration) pressed = false;
  const float way =
      Ease::BackEaseOut(std::min(animationTime, animationDuration), 0, 1, std::max(animationDuration, 0.01f));
  Owner().SetLocalPosition(originalPosition + (targetPosition - originalPosition) * way);
  pressedLerp = MoveTowards(pressedLerp, button->Pressed() ? 1 : 0, 20 * seconds);
  Owner().SetLocalScale(normalScale + (PressedScale - normalScale) * Ease::BackEaseOut(pressedLerp, 0, 1, 1));
}

}  // namespace Wildmere
