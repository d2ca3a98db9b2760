/*
 * Moves the magnifying glass between its button and the land. MoveTo only notes where the glass
 * should go; OnFrame decides whether that point is off the button, and eases position, turn and
 * size towards the matching goal. While it is out, each frame also aims the overview camera at the
 * map below the lens. ZoomToolButton must be set before Enable or Disable is called.
 */
#include "modules/Wildmere/gui/MagnifyingGlass.h"

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Wildmere/cameras/OverViewCameraController.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/motion/Ease.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

void MagnifyingGlass::Start() {
  // Enable may come before OnStart. Only the first call reads the scale and place, since OnFrame
  // changes them later.
  if (std::exchange(started_, true)) return;
  rend_ = GetBelow<Renderer>();
  originalPosition_ = Owner().Position();
  targetScaleWhenActive_ = 10 * Owner().LocalScale().x;
  targetRotation_ = Owner().LocalRotation();
}

void MagnifyingGlass::Enable() {
  Start();
  ZoomToolButton->HideIcon();
  // Starts in the middle and at 0.3 of the height: on a screen of 1000 by 800 that is (500, 240).
  const Vector2 low(0.5f * static_cast<float>(Screen::Width()), 0.3f * static_cast<float>(Screen::Height()));
  MoveTo(GuiController::Instance()->GuiCamera->ScreenToWorld({low, 0}), low);
  rend_->SetEnabled(true);
  scaleTime_ = 0;
}
void MagnifyingGlass::Disable() {
  ZoomToolButton->ShowIcon();
  if (rend_) rend_->SetEnabled(false);
}

// It leans to the side where it is.
void MagnifyingGlass::MoveTo(const Vector3& p, Vector2 screenCords) {
  constexpr float kTilt = 45;
  const Vector3 at(p.x, p.y, originalPosition_.z);
  if (!(at == lastPos_)) {
    targetPosition_ = at;
    // Leans from -45 degrees at x = 0, through upright in the middle, to 45 at the full width. On
    // the button OnFrame sets the turn instead.
    if (MagnifierOut)
      targetRotation_ = Lerp(Quaternion::Euler(0, 0, -kTilt), Quaternion::Euler(0, 0, kTilt),
                             screenCords.x / static_cast<float>(Screen::Width()));
  }
  lastPos_ = at;
}

Vector2 MagnifyingGlass::ScreenCoordCenterMagnifier() const {
  return GuiController::Instance()->GuiCamera->WorldToScreen(CenterMagnifier->Position()).XY();
}

Quaternion MagnifyingGlass::TiltOf(const SceneObject& icon) const {
  const Vector3 own = Owner().LocalEulerAngles();
  return Quaternion::Euler(own.x, own.y, -icon.LocalEulerAngles().z);
}
void MagnifyingGlass::LieOn(const SceneObject& icon) const {
  const Vector3 at = icon.Position();
  Owner().SetPosition({at.x, at.y, originalPosition_.z});
  Owner().SetLocalRotation(TiltOf(icon));
  Owner().SetLocalScale(icon.LocalScale());
}

void MagnifyingGlass::OnFrame() {
  if (!ZoomToolButton) return;
  const SceneObject& icon = *ZoomToolButton->SelectedTarget;
  // While the button's icon is active the glass copies it at once, without easing.
  if (icon.ActiveSelf()) return LieOn(icon);
  const float seconds = Time::DeltaTime();
  scaleTime_ = Clamp01(scaleTime_ + seconds);
  const Bounds button = ZoomToolButton->Get<Collider3D>()->GetBounds();
  // Takes the button's own depth, so that only x and y decide whether the point is on it.
  lastPos_.z = button.center.z;
  MagnifierOut = !button.Contains(lastPos_);
  Vector3 scale = icon.LocalScale();
  if (MagnifierOut) {
    // Over one second the size goes from the target to 1.03 times it, overshooting a little on the
    // way: from 10 to 10.3.
    const float size =
        targetScaleWhenActive_ * (1 + 0.03f * Ease::BackEaseOut(0.35f * scaleTime_, 0, 1, 0.35f));
    scale = {size, size, size};
    OverViewCameraController::Instance()->ZoomAndAimAt(
        ToolController::Instance()->ScreenToMapPos(ScreenCoordCenterMagnifier()));
  } else {
    // Replaces the goal set by MoveTo, so the glass settles on the button and not under the
    // finger.
    targetPosition_ = icon.Position();
    targetRotation_ = TiltOf(icon);
  }
  Owner().SetLocalRotation(Lerp(Owner().LocalRotation(), targetRotation_, 10 * seconds));
  // The three factors set the pace: in a frame of 0.02 seconds the size covers the whole gap, the
  // position 0.6 of it and the turn 0.2.
  Owner().SetLocalScale(Lerp(Owner().LocalScale(), scale, 50 * seconds));
  Owner().SetPosition(Lerp(Owner().Position(), targetPosition_, 30 * seconds));
}

}  // namespace Wildmere
