#include "modules/Creakhall/cameras/CameraController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/house/Tracking.h"
#include "toolkit/dragging/ObjectDragger.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void CameraController::Init() {
  _activeCameraTarget.transform = targetTransform ? targetTransform : Ref<SceneObject>(&Owner());
  _activeCameraTarget.targetPosition = _activeCameraTarget.transform->Position();
}

void CameraController::ScreenShake(float duration, float maxDeltaAnglePerFrame, float radius) {
  StopScreenShake();
  shake_ = StartRoutine(DoScreenShake(duration, maxDeltaAnglePerFrame, radius));
}

void CameraController::StopScreenShake() { shake_.Stop(); }

// Round and round, ever closer to where it rests.
Routine CameraController::DoScreenShake(float duration, float intensity, float radius) {
  float angle = Random::Range(0.0f, 360.0f);
  for (float left = duration; (left -= Time::DeltaTime()) >= 0; co_await NextFrame()) {
    angle += intensity + Random::Range(-intensity, intensity);
    const float reach = radius * left / duration, radians = angle * kDegToRad;
    _activeCameraTarget.transform->SetPosition(_activeCameraTarget.targetPosition +
                                               Vector3(std::sin(radians), std::cos(radians), 0) * reach);
  }
  _activeCameraTarget.transform->SetPosition(_activeCameraTarget.targetPosition);
}

// --- From place to place

void CameraTargetController::Fields(FieldVisitor& f) {
  CameraController::Fields(f);
  f("targets", targets), f("targetStartIndex", targetStartIndex), f("cameraDirection", cameraDirection);
  f("hasInvertedControls", hasInvertedControls);
  f("hasInvertedNextPrevious", hasInvertedNextPrevious), f("offsetToSwitch", offsetToSwitch);
  f("magnitudeToSwitch", magnitudeToSwitch);
  f("moveTime", moveTime), f("moveTimeCurve", moveTimeCurve), f("cameraDragCurve", cameraDragCurve);
  f("cameraFovCurve", cameraFovCurve);
  f("doStartPanning", doStartPanning), f("startPanningIndex", startPanningIndex);
  f("useStartPanningWaitTimer", useStartPanningWaitTimer);
  f("startPanningWaitTimer", startPanningWaitTimer), f("startPanningTimeCurve", startPanningTimeCurve);
  f("previousStartingFOV", previousStartingFOV);
  f("tutorialPanCurve", tutorialPanCurve), f("tutorialPanTimeDuration", tutorialPanTimeDuration);
}

void CameraTargetController::OnEnable() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &CameraTargetController::OnTouch},
                                            STTouchPriority::ROOM_SIDESCROLL);
}
void CameraTargetController::OnDisable() {
  if (RoradeVoriz::Instance())
    RoradeVoriz::Instance()->RemoveTouchDelegate({this, &CameraTargetController::OnTouch});
}

void CameraTargetController::Init() {
  CameraController::Init();
  _currentTargetIndex = _previousTargetIndex = targetStartIndex;
  for (CameraTarget& target : targets) {
    target.targetPosition = target.transform->Position();
    target.targetRotation = target.transform->Rotation();
  }
  isPanning_ = doStartPanning && targets.size() > 1;
  if (!isPanning_) return;
  _startPanningAnimationTime = useStartPanningWaitTimer ? -startPanningWaitTimer : 0;
  _previousTargetIndex = 1 - _currentTargetIndex;
  _activeCameraTarget.time = startPanningTimeCurve(0);
  const Vector3 from = targets[static_cast<size_t>(_previousTargetIndex)].targetPosition,
                to = targets[static_cast<size_t>(_currentTargetIndex)].targetPosition;
  _activeCameraTarget.transform->SetPosition(Lerp(from, to, _activeCameraTarget.time));
}

int CameraTargetController::GetCameraCurrentID() const {
  if (isPanning_) return startPanningIndex;
  return _activeCameraTarget.time > 0.99f ? _currentTargetIndex : _previousTargetIndex;
}

void CameraTargetController::AnimateImpact(const Vector3& direction) {
  if (!isPanning_) _screenShakeOffset += direction;
}

// A move that is turned round goes on from where it was.
void CameraTargetController::GoTo(int index) {
  if (index < 0 || index >= static_cast<int>(targets.size())) return;
  _previousTargetIndex = std::exchange(_currentTargetIndex, index);
  Tracking::OnUserChangesScreens(index);
  _activeCameraTarget.time = 1 - _activeCameraTarget.time;
  _touch = nullptr;
  RoradeVoriz::Instance()->Deactivate();
}

void CameraTargetController::Next() {
  if (!isPanning_) GoTo(_currentTargetIndex + 1);
}
void CameraTargetController::Previous() {
  isPanning_ = false;
  GoTo(_currentTargetIndex - 1);
}
void CameraTargetController::DoTutorialPan() {
  Next();
  _isDoingTutorialPan = true;
}

// --- Fingers

void CameraTargetController::OnTouch(const Toolkit::TouchList& touches) {
  const Ref<Room>& room = Game::Instance()->currentRoom;
  const bool blocked = room && room->touchController && room->touchController->IsPlayerDraggingObject(),
             level = cameraDirection == CameraDirection::Horizontal;
  auto along = [level](Vector2 v) { return level ? v.x : v.y; };
  for (STTouch* touch : touches)
    if (touch->State == STTouchState::Press && !touch->Used && !blocked) {
      touch->Used = true;
      _touch = touch;
      _touchInitPos = along(touch->Position);
    }
  if (!_touch) return;
  if (_touch->State == STTouchState::Hold) {
    const float size =
        static_cast<float>(level ? Screen::Width() : Screen::Height()) * (hasInvertedControls ? -1 : 1);
    const float way = (along(_touch->Position) - _touchInitPos) / size;
    _touchMagnitude = along(_touch->PrevPosition - _touch->Position) / size;
    _cameraOffset = way * cameraDragCurve(std::min(std::abs(way), 1.0f));
  }
  if (blocked || _touch->Ended()) EndDrag();
}

void CameraTargetController::EndDrag() {
  const bool back = _touchMagnitude >= magnitudeToSwitch || _cameraOffset <= -offsetToSwitch;
  const bool on = !back && (_touchMagnitude <= -magnitudeToSwitch || _cameraOffset >= offsetToSwitch);
  if (!back && !on) _touch->Used = false;
  _touch = nullptr;
  if (back || on) (on == hasInvertedNextPrevious) ? Previous() : Next();
}

// --- Every frame

void CameraTargetController::Tick() {
  if (!_touch)
    _cameraOffset = Lerp(_cameraOffset, 0, Time::DeltaTime() * (_activeCameraTarget.time < 1 ? 4 : 8));
  const float before = _activeCameraTarget.time;
  InterpolateToTarget();
  if (before < 1 && std::abs(_activeCameraTarget.time - 1) < 0.01f) RoradeVoriz::Instance()->Reactivate();
}

void CameraTargetController::RunStartPanning() {
  const float before =
      std::exchange(_startPanningAnimationTime, _startPanningAnimationTime + Time::DeltaTime());
  if (before < 0 && _startPanningAnimationTime >= 0) RoradeVoriz::Instance()->ReleaseAll();
  _activeCameraTarget.time = startPanningTimeCurve(_startPanningAnimationTime);
  if (_startPanningAnimationTime > startPanningTimeCurve.Duration()) isPanning_ = false;
}

void CameraTargetController::InterpolateToTarget() {
  const float seconds = Time::DeltaTime(), soon = Clamp01(10 * seconds);
  ActiveCameraTarget& active = _activeCameraTarget;
  if (isPanning_)
    RunStartPanning();
  else
    active.time = Clamp01(active.time + seconds / (_isDoingTutorialPan ? tutorialPanTimeDuration : moveTime));
  const CameraTarget &from = targets[static_cast<size_t>(_previousTargetIndex)],
                     &to = targets[static_cast<size_t>(_currentTargetIndex)];
  const float share = (_isDoingTutorialPan ? tutorialPanCurve : moveTimeCurve)(active.time);
  Vector3 goal = from.targetPosition + (to.targetPosition - from.targetPosition) * share;
  goal[cameraDirection == CameraDirection::Horizontal ? 0 : 1] += _cameraOffset;
  active.targetPosition = Lerp(active.targetPosition, goal, soon);
  if (!IsScreenShaking()) active.transform->SetPosition(active.targetPosition + _screenShakeOffset * seconds);
  if (_screenShakeOffset.Length() > 3) _screenShakeOffset = _screenShakeOffset.Normalized() * 3;
  _screenShakeOffset = _screenShakeOffset * std::max(0.0f, 1 - std::min(seconds, 1 / 15.0f) * 20);
  active.transform->SetRotation(
      Slerp(active.transform->Rotation(), Slerp(from.targetRotation, to.targetRotation, share), soon));
  if (mainCamera) {
    const float fromFov = isPanning_ && previousStartingFOV > 0 ? previousStartingFOV : from.fieldOfView;
    mainCamera->fieldOfView =
        Lerp(mainCamera->fieldOfView, Lerp(fromFov, to.fieldOfView, cameraFovCurve(active.time)), soon);
  }
  if (active.time == 1) _isDoingTutorialPan = false;
}

}  // namespace Creakhall
