/*
 * Turns the events of a touch collider into the button's state and wobbles the icon while the
 * button is selected. The collider's handlers write the state, and OnLateFrame moves it on, so
 * that others can read a short-lived state in between. GuiController has to exist before OnStart,
 * which takes the camera from it.
 */
#include "modules/Wildmere/gui/Button.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "modules/Wildmere/gui/ButtonView.h"
#include "modules/Wildmere/gui/GuiController.h"

using namespace engine;

namespace Wildmere {

void Button::Fields(FieldVisitor& f) {
  f("TouchButton", TouchButton), f("SelectedTarget", SelectedTarget),
      f("animateSelectedTarget", animateSelectedTarget);
}

void Button::OnCreate() {
  if (!TouchButton) TouchButton = Get<STColliderButton>();
  if (!SelectedTarget) return;
  originalRotation_ = SelectedTarget->Rotation();
  originalPosition_ = pressedPosition_ = SelectedTarget->LocalPosition();
  // Moves the icon by a tenth of its own height coordinate: 2 becomes 2.2, while 0 stays 0.
  pressedPosition_.y *= 1.1f;
}

void Button::OnStart() {
  TouchButton->MainCamera = GuiController::Instance()->GuiCamera;
  TouchButton->OnSTColliderButtonRelease.Add(this, &Button::OnReleased);
  TouchButton->OnSTColliderButtonCancel.Add(this, &Button::OnCancelled);
  TouchButton->OnSTColliderButtonPress.Add(this, &Button::OnPressed);
  TouchButton->OnSTColliderButtonMouseout.Add(this, &Button::OnOut);
  TouchButton->OnSTColliderButtonMousein.Add(this, &Button::OnIn);
  TouchButton->OnSTColliderButtonMouseMove.Add(this, &Button::OnMove);
}

void Button::Touched(ButtonState next, STTouch* finger) {
  touch = finger;
  state = next;
}

void Button::ReleaseTouch() {
  // Kept until a frame ends in MOUSEOUT; OnLateFrame then uses it up and makes the state RELEASED
  // instead of PRESSED.
  releaseTouch_ = true;
  TouchButton->ReleaseTouch();
}

void Button::OnFrame() {
  CheckBackKey();
  if (animateSelectedTarget && SelectedTarget) Wobble();
}

void Button::CheckBackKey() const {
  // The back key counts only while the button takes touches, so a disabled one ignores it.
  if (TakesTouches() && Input::KeyWentUp(Key::kEscape)) OnDoBack();
}

// Deselected it comes to rest on the shortest way.
void Button::Wobble() {
  const float seconds = Time::DeltaTime();
  const bool wobbles = Selected && TakesTouches() && view && view->FinishedAnimating();
  const int quarters = FloorToInt(rotationTime_ / (kPi / 2));
  // At rest the goal is the nearest multiple of pi, where the sine is 0 and the icon stands
  // straight. A time of 1.0 lies in quarter 0 and goes back to 0; 2.0 lies in quarter 1 and goes
  // on to pi.
  const float goal = wobbles ? rotationTime_ + seconds : static_cast<float>((quarters + 1) / 2) * kPi;
  rotationTime_ = std::fmod(MoveTowards(rotationTime_, goal, 15 * seconds), 2 * kPi);
  SelectedTarget->SetRotation(originalRotation_ *
                              Quaternion::AngleAxis(std::sin(rotationTime_) * 10, {0, 1, 0}));
  SelectedTarget->SetLocalPosition(
      MoveTowards(SelectedTarget->LocalPosition(), Selected ? pressedPosition_ : originalPosition_, seconds));
}

void Button::OnLateFrame() {
  if (state == ButtonState::RELEASED)
    state = ButtonState::NORMAL;
  else if (state == ButtonState::MOUSEOUT)
    state = std::exchange(releaseTouch_, false) ? ButtonState::RELEASED : ButtonState::PRESSED;
  else if (state == ButtonState::DOWN || state == ButtonState::MOUSEENTER)
    state = ButtonState::PRESSED;
}

}  // namespace Wildmere
