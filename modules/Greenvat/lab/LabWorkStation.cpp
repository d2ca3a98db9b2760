#include "modules/Greenvat/lab/LabWorkStation.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

void LabWorkStation::Fields(FieldVisitor& f) {
  f("toolScene", toolScene), f("shelf", shelf), f("center", center), f("extents", extents),
      f("onPressScaleCurve", onPressScaleCurve);
}

void LabWorkStation::OnCreate() { _originalScale = Owner().LocalScale(); }

bool LabWorkStation::IsOn(const Toolkit::STTouch& touch) const {
  const Vector3 middle = Owner().Position() + center,
                away = touch.ScreenPositionAtDepthOnPlane(middle.z - extents.z) - middle;
  return std::abs(away.x) < extents.x && std::abs(away.y) < extents.y;
}

void LabWorkStation::ReceiveTouch(Toolkit::STTouch& touch) {
  _panState.Take(touch);
  _touchIn = true;
  _playedStartingPress = false;
}

void LabWorkStation::Press() {
  if (shelf) _touchIn ? shelf->OnPress() : shelf->OnRelease();
  const bool in = IsOn(*_panState->Touch);
  if (!_touchIn) _playedStartingPress = true;
  if (!_playedStartingPress && _panState->Touch->Age() > 0.2f) {
    _playedStartingPress = true;
    Sounds().PlayEffect("labPressStation", Owner().Position());
  }
  if (std::exchange(_touchIn, in) != in)
    Sounds().PlayEffect(in ? "labPressStation" : "labPressOutStation", Owner().Position());
  LabController::Instance()->Eye().StallCamera(0);
}

void LabWorkStation::Release() {
  const bool chooses = IsOn(*_panState->Touch) && _panState->Touch->State == Toolkit::STTouchState::Release &&
                       !SceneController::Instance()->IsDoingTransition();
  _panState.Release();
  _touchIn = false;
  if (chooses) {
    Sounds().PlayEffect("labSelectStation", Owner().Position());
    LoadScene();
  } else if (shelf) {
    shelf->OnRelease();
  }
}

// The view goes to it while the room fades.
void LabWorkStation::LoadScene() {
  LabController& lab = *LabController::Instance();
  lab.TransitionTo(toolScene);
  lab.Eye().QueueTemporaryCameraFollow({.transform = &Owner(), .duration = 10, .zOffset = 10});
  lab.Eye().ForceFollow();
}

void LabWorkStation::Tick() {
  if (_panState) _panState->IsEnded() ? Release() : Press();
  const bool isDown = _panState && _touchIn;
  const float wanted = isDown || _shouldBounce ? 1.0f : 0.0f, rate = wanted > 0 ? 5.0f : 7.5f;
  _pressScaleLerp = MoveTowards(_pressScaleLerp, wanted, rate * Time::DeltaTime());
  if (_pressScaleLerp >= 1) _shouldBounce = false;
  Owner().SetLocalScale(Scale(_originalScale, onPressScaleCurve.EvaluateXYX(_pressScaleLerp)));
}

}  // namespace Greenvat
