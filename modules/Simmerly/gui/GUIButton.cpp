/*
 * Follows one finger from press to release and animates the button each frame. A press remembers
 * the finger and its place, entering and leaving tell whether it is still over the button, and a
 * release calls OnRelease if that counts. Subclasses steer the turning through IsFlipped and the
 * fading through targetAlpha.
 */
#include "modules/Simmerly/gui/GUIButton.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"

using namespace engine;

namespace Simmerly {

void GUIButton::Fields(FieldVisitor& f) {
  f("AllowDragOut", AllowDragOut), f("face", face), f("otherFace", otherFace);
}

void GUIButton::OnPointerDown(PointerEvent& event) {
  if (LockTouch) return;
  isHeld_ = isOver_ = true;
  finger_ = event.finger;
  orgTouchPos_ = event.position;
}

void GUIButton::OnPointerUp(PointerEvent&) {
  // The hold ends in any case, even when the button was locked meanwhile and nothing is released.
  if (std::exchange(isHeld_, false) && !LockTouch && (AllowDragOut || isOver_)) OnRelease();
}

float GUIButton::PulledUp() const {
  if (!isHeld_) return 0;
  for (const Touch& touch : Input::Touches())
    if (touch.finger == finger_)
      return (touch.position.y - orgTouchPos_.y) / static_cast<float>(Screen::Height());
  // The finger is no longer among the touches.
  return 0;
}

void GUIButton::OnFrame() {
  constexpr float kPop = 1.2f;
  float dt = Time::DeltaTime();
  bool isPressed = isHeld_ && (AllowDragOut || isOver_);
  // Clamped, so that a long frame lands on the target and doesn't shoot past it: 20 * 0.1 would be
  // 2.
  scale_ = Lerp(scale_, isPressed ? kPop : 1, Clamp01(20 * dt));
  turn_ = Lerp(turn_, IsFlipped() ? 1 : 0, Clamp01(10 * dt));
  alpha = Lerp(alpha, targetAlpha, Clamp01(10 * dt));
  // Halfway the cosine is 0, and the button keeps a twentieth of its width. Without abs the second
  // face would be mirrored.
  float width = std::max(0.05f, std::abs(std::cos(turn_ * kPi)));
  Owner().SetLocalScale({scale_ * width, scale_, 1});
  if (otherFace) {
    // The faces change places when the button is at its thinnest.
    face->SetActive(turn_ < 0.5f);
    otherFace->SetActive(turn_ >= 0.5f);
  }
  Ref<CanvasGroup> group = Get<CanvasGroup>();
  if (group) group->SetAlpha(alpha);
}

}  // namespace Simmerly
