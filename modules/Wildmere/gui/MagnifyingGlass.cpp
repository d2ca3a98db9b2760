#include "modules/Wildmere/gui/MagnifyingGlass.h"

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/ui/RectTransform.h"
#include "modules/Wildmere/camera/OverViewCameraController.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

void MagnifyingGlass::Enable() {
  if (Owner().ActiveSelf()) return;
  const Vector3 icon = m_Button->SelectedTarget().Position();
  Owner().SetActive(true);
  Owner().SetPosition(icon);
  Owner().SetLocalScale(0.3f);
  m_Button->SelectedTarget().SetActive(false);
  MoveTo({0.5f * static_cast<float>(Screen::Width()), 0.35f * static_cast<float>(Screen::Height())});
}

void MagnifyingGlass::Disable() {
  if (!Owner().ActiveSelf()) return;
  AudioHub::Play("PutBackMagnifier");
  m_Button->SelectedTarget().SetActive(true);
  Owner().SetActive(false);
  isOut_ = false;
}

// It leans to the side where it is.
void MagnifyingGlass::MoveTo(Vector2 screen) {
  target_ = screen;
  tilt_ = Lerp(25, -25, screen.x / static_cast<float>(Screen::Width()));
}

void MagnifyingGlass::OnFrame() {
  RectTransform* button = RectTransform::Of(&m_Button->Owner());
  isOut_ = !button->ContainsScreenPoint(target_, nullptr);
  const Vector3 goal = isOut_ ? Vector3(target_.x, target_.y, 0) : m_Button->Owner().Position();
  Owner().SetPosition(Lerp(Owner().Position(), goal, 16 * Time::DeltaTime()));
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, isOut_ ? 1 : 0.35f, 10 * Time::DeltaTime()));
  Owner().SetLocalRotation(
      Lerp(Owner().LocalRotation(), Quaternion::Euler(0, 0, isOut_ ? tilt_ : 0), 10 * Time::DeltaTime()));
  Vector3 seen;
  if (isOut_ && ToolController::ScreenToMapPos(ScreenCoordCenterMagnifier(), seen))
    OverViewCameraController::Instance()->ZoomAndAimAt(seen);
}

}  // namespace Wildmere
