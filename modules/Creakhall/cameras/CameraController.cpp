/*
 * Moves a camera's transform between fixed places and shakes it. CameraTargetController blends
 * from the previous to the current target by a time from 0 to 1; OnTouch turns a drag into an
 * offset, EndDrag decides whether it switches, GoTo swaps the targets, and Tick carries the move
 * out. GoTo turns touches off and Tick turns them on again at the arrival. The resting place is
 * kept apart from the shaken position, so a shake can run during a move.
 */
#include "modules/Creakhall/cameras/CameraController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/dragging/ObjectDragger.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void CameraController::Init() {
  activeCameraTarget_.transform = targetTransform ? targetTransform : Ref<SceneObject>(&Owner());
  activeCameraTarget_.targetPosition = activeCameraTarget_.transform->Position();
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
    // The turn per frame lies anywhere between 0 and twice the intensity: 100 gives 0 to 200
    // degrees.
    angle += intensity + Random::Range(-intensity, intensity);
    // The circle shrinks with the time left: a radius of 0.15 over 0.5 seconds is down to 0.075
    // halfway.
    const float reach = radius * left / duration, radians = angle * kDegToRad;
    activeCameraTarget_.transform->SetPosition(activeCameraTarget_.targetPosition +
                                               Vector3(std::sin(radians), std::cos(radians), 0) * reach);
  }
  activeCameraTarget_.transform->SetPosition(activeCameraTarget_.targetPosition);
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
  currentTargetIndex_ = previousTargetIndex_ = targetStartIndex;
  for (CameraTarget& target : targets) {
    // The markers' poses are copied once; moving a marker later does not move the camera's place.
    target.targetPosition = target.transform->Position();
    target.targetRotation = target.transform->Rotation();
  }
  isPanning_ = doStartPanning && targets.size() > 1;
  if (!isPanning_) return;
  // A time below zero is the wait: -1 leaves one second until the curve starts.
  startPanningAnimationTime_ = useStartPanningWaitTimer ? -startPanningWaitTimer : 0;
  // This finds the other place only among indices 0 and 1, so targetStartIndex has to be one of
  // them when the opening pan is on.
  previousTargetIndex_ = 1 - currentTargetIndex_;
  activeCameraTarget_.time = startPanningTimeCurve(0);
  const Vector3 from = targets[static_cast<size_t>(previousTargetIndex_)].targetPosition,
                to = targets[static_cast<size_t>(currentTargetIndex_)].targetPosition;
  activeCameraTarget_.transform->SetPosition(Lerp(from, to, activeCameraTarget_.time));
}

int CameraTargetController::GetCameraCurrentID() const {
  if (isPanning_) return startPanningIndex;
  // Until the move is 99 percent done, the camera counts as still at the place it left.
  return activeCameraTarget_.time > 0.99f ? currentTargetIndex_ : previousTargetIndex_;
}

void CameraTargetController::AnimateImpact(const Vector3& direction) {
  if (!isPanning_) screenShakeOffset_ += direction;
}

// A move that is turned round goes on from where it was.
void CameraTargetController::GoTo(int index) {
  // Refused before anything changes, so Next at the last place neither reports a new screen nor
  // turns touches off.
  if (index < 0 || index >= static_cast<int>(targets.size())) return;
  previousTargetIndex_ = std::exchange(currentTargetIndex_, index);
  Tracking::OnUserChangesScreens(index);
  // At 0.3 of the way from place 0 to 1, turning back swaps the two and makes the time 0.7, which
  // on a straight curve is the same spot. After an arrival 1 becomes 0, a fresh start.
  activeCameraTarget_.time = 1 - activeCameraTarget_.time;
  touch_ = nullptr;
  RoradeVoriz::Instance()->Deactivate();
}

void CameraTargetController::Next() {
  if (!isPanning_) GoTo(currentTargetIndex_ + 1);
}
void CameraTargetController::Previous() {
  // Unlike Next, which does nothing during the opening pan, this breaks the pan off, even if there
  // is no earlier place to go to.
  isPanning_ = false;
  GoTo(currentTargetIndex_ - 1);
}
void CameraTargetController::DoTutorialPan() {
  Next();
  isDoingTutorialPan_ = true;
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
      touch_ = touch;
      touchInitPos_ = along(touch->Position);
    }
  if (!touch_) return;
  if (touch_->State == STTouchState::Hold) {
    const float size =
        static_cast<float>(level ? Screen::Width() : Screen::Height()) * (hasInvertedControls ? -1 : 1);
    const float way = (along(touch_->Position) - touchInitPos_) / size;
    // Measured from the new position back to the last one, so its sign is opposite to that of way
    // for the same movement; that is why EndDrag compares the two with opposite signs.
    touchMagnitude_ = along(touch_->PrevPosition - touch_->Position) / size;
    cameraOffset_ = way * cameraDragCurve(std::min(std::abs(way), 1.0f));
  }
  if (blocked || touch_->Ended()) EndDrag();
}

void CameraTargetController::EndDrag() {
  const bool back = touchMagnitude_ >= magnitudeToSwitch || cameraOffset_ <= -offsetToSwitch;
  const bool on = !back && (touchMagnitude_ <= -magnitudeToSwitch || cameraOffset_ >= offsetToSwitch);
  // A drag too short and too slow to switch gives the touch back, so handlers that skip used
  // touches can still take it.
  if (!back && !on) touch_->Used = false;
  touch_ = nullptr;
  // Without the inversion, back calls Previous and on calls Next.
  if (back || on) (on == hasInvertedNextPrevious) ? Previous() : Next();
}

// --- Every frame

void CameraTargetController::Tick() {
  if (!touch_)
    cameraOffset_ = Lerp(cameraOffset_, 0, Time::DeltaTime() * (activeCameraTarget_.time < 1 ? 4 : 8));
  // The time is read before the step, so touches come back as the move arrives and not in every
  // frame at rest.
  const float before = activeCameraTarget_.time;
  InterpolateToTarget();
  if (before < 1 && std::abs(activeCameraTarget_.time - 1) < 0.01f) RoradeVoriz::Instance()->Reactivate();
}

void CameraTargetController::RunStartPanning() {
  if (coveredFrames_ > 0) {
    --coveredFrames_;
    return;
  }
  const float before =
      std::exchange(startPanningAnimationTime_, startPanningAnimationTime_ + Time::DeltaTime());
  // Only a wait that runs out crosses from below 0, so this happens once, as the pan starts, and
  // not at all without a wait.
  if (before < 0 && startPanningAnimationTime_ >= 0) RoradeVoriz::Instance()->ReleaseAll();
  activeCameraTarget_.time = startPanningTimeCurve(startPanningAnimationTime_);
  if (startPanningAnimationTime_ > startPanningTimeCurve.Duration()) isPanning_ = false;
}

void CameraTargetController::InterpolateToTarget() {
  // The share of the remaining way covered in a frame: about 0.17 at 60 frames a second, and all
  // of it once a frame takes 0.1 seconds or longer.
  const float seconds = Time::DeltaTime(), soon = Clamp01(10 * seconds);
  ActiveCameraTarget& active = activeCameraTarget_;
  if (isPanning_)
    RunStartPanning();
  else
    active.time = Clamp01(active.time + seconds / (isDoingTutorialPan_ ? tutorialPanTimeDuration : moveTime));
  const CameraTarget &from = targets[static_cast<size_t>(previousTargetIndex_)],
                     &to = targets[static_cast<size_t>(currentTargetIndex_)];
  const float share = (isDoingTutorialPan_ ? tutorialPanCurve : moveTimeCurve)(active.time);
  Vector3 goal = from.targetPosition + (to.targetPosition - from.targetPosition) * share;
  goal[cameraDirection == CameraDirection::Horizontal ? 0 : 1] += cameraOffset_;
  active.targetPosition = Lerp(active.targetPosition, goal, soon);
  // During a shake DoScreenShake sets the position around targetPosition, which is still moved
  // here, so the shake travels with the view.
  if (!IsScreenShaking()) active.transform->SetPosition(active.targetPosition + screenShakeOffset_ * seconds);
  if (screenShakeOffset_.Length() > 3) screenShakeOffset_ = screenShakeOffset_.Normalized() * 3;
  // At 60 frames a second a third of the offset fades each frame; from 0.05 seconds a frame
  // upwards it is gone at once.
  screenShakeOffset_ = screenShakeOffset_ * std::max(0.0f, 1 - std::min(seconds, 1 / 15.0f) * 20);
  active.transform->SetRotation(
      Slerp(active.transform->Rotation(), Slerp(from.targetRotation, to.targetRotation, share), soon));
  if (mainCamera) {
    // The default of -1 means no special opening angle, and the previous target's own is used.
    const float fromFov = isPanning_ && previousStartingFOV > 0 ? previousStartingFOV : from.fieldOfView;
    mainCamera->fieldOfView =
        Lerp(mainCamera->fieldOfView, Lerp(fromFov, to.fieldOfView, cameraFovCurve(active.time)), soon);
  }
  // Clamp01 ends on exactly 1, so the comparison needs no margin.
  if (active.time == 1) isDoingTutorialPan_ = false;
}

}  // namespace Creakhall
