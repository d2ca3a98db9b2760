/*
 * Runs the scene of the periodic table: its camera, the camera that shows the blob, a magnet for
 * the blob and the controller that ties them together. Fingers shift a target position which the
 * table's camera follows smoothly. On its first arrival it lets the blob's camera enter. The back
 * button sends it below the table, and the second arrival opens the lab.
 */
#include "modules/Periodo/cameras/PeriodicTableCamera.h"

#include "engine/core/Time.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/game/SceneSwitch.h"
#include "modules/Periodo/gui/BackButton.h"
#include "modules/Periodo/lab/PulldownChart.h"
#include "modules/Periodo/sounds/Music.h"
#include "modules/Periodo/table/GridComponentsHandler.h"
#include "toolkit/motion/Follow.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Periodo {

// --- The table's camera

void PeriodicTableCamera::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &PeriodicTableCamera::OnTouch}, TouchPriority::Watching);
}

void PeriodicTableCamera::OnTouch(const Toolkit::TouchList& touches) {
  if (leaveScene_) return;
  auto take = [&](Ref<STTouch>& held, Vector2& before) {
    for (STTouch* touch : touches) {
      // The first finger still counts as pressed in the same call, so it must not be taken as the
      // second one too.
      if (touch->State != STTouchState::Press || touch0_ == touch) continue;
      held = touch;
      touch->Used = true;
      before = touch->Position;
      return;
    }
  };
  if (!touch0_) {
    take(touch0_, prevTouchPosition0_);
  } else if (touch0_->Ended()) {
    // When the first finger goes, the second is let go as well. It has to be pressed anew, which
    // avoids a jump from pinch to drag.
    touch0_ = touch1_ = {};
  }
  if (touch0_ && !touch1_) return take(touch1_, prevTouchPosition1_);
  if (touch1_ && touch1_->Ended()) touch1_ = {};
}

Vector3 PeriodicTableCamera::PointOf(Vector2 screen) const {
  return Get<Camera>()->ScreenToWorld({screen.x, screen.y, 0});
}

void PeriodicTableCamera::Drag() {
  // The target moves against the finger, so the table stays under it.
  const Vector3 moved = PointOf(touch0_->Position) - PointOf(prevTouchPosition0_);
  targetPosition_ += {-moved.x, -moved.y, 0};
}

void PeriodicTableCamera::Pinch() {
  const Vector3 p0 = PointOf(prevTouchPosition0_), p1 = PointOf(prevTouchPosition1_),
                c0 = PointOf(touch0_->Position), c1 = PointOf(touch1_->Position);
  const Vector3 moved = (p0 - c0) + (p1 - c1);
  targetPosition_ += {moved.x, moved.y, 0};
  Ref<Camera> camera = Get<Camera>();
  // Fingers spreading from 4 to 5 units take 1 off the size and so zoom in. The result stays
  // between minZoom and maxZoom and changes by at most 60 a second.
  const float wanted = Distance(p0, p1) - Distance(c0, c1) + camera->orthographicSize;
  camera->orthographicSize =
      MoveTowards(camera->orthographicSize, Clamp(wanted, minZoom, maxZoom), 60 * Time::DeltaTime());
}

void PeriodicTableCamera::KeepNearTable() {
  const Bounds& table = GridComponentsHandler::Instance()->TableBounds();
  // This limits the middle of the picture, so at the rim of the table the view still reaches
  // beyond it.
  targetPosition_.x = Clamp(targetPosition_.x, table.Min().x, table.Max().x);
  targetPosition_.y = Clamp(targetPosition_.y, table.Min().y, table.Max().y);
}

void PeriodicTableCamera::LeaveScene() {
  Ref<Camera> camera = Get<Camera>();
  leaveScene_ = true;
  // Lets OnFrame report an arrival a second time, now with leaveScene_ set.
  reachedTarget_ = false;
  touch0_ = touch1_ = {};
  // The size is half the height of the picture, so its upper edge comes to rest 2 units below the
  // table.
  targetPosition_.y = GridComponentsHandler::Instance()->TableBounds().Min().y - camera->orthographicSize - 2;
}

void PeriodicTableCamera::OnFrame() {
  Ref<GridComponentsHandler> table = GridComponentsHandler::Instance();
  Vector3 at = Owner().Position();
  // Until an element is current there is no place to go, and firstTime_ is kept for later.
  if (!table->CurrentGridComponent()) return;
  if (std::exchange(firstTime_, false)) {
    const Vector3 current = table->CurrentGridComponent()->Owner().Position();
    targetPosition_ = {current.x, current.y, at.z};
    // Sideways the camera is at the element at once, so the entry is a movement up or down.
    at.x = current.x;
    Owner().SetPosition(at);
  }
  if (touch0_ && touch0_->Ended()) touch0_ = touch1_ = {};
  if (!leaveScene_ && touch0_) {
    touch1_ ? Pinch() : Drag();
    KeepNearTable();
    // Drag and Pinch measure from the previous frame, so the positions are stored after they have
    // run.
    prevTouchPosition0_ = touch0_->Position;
    if (touch1_) prevTouchPosition1_ = touch1_->Position;
  }
  // Just the height counts, and reachedTarget_ makes the event fire once for each journey.
  if (std::abs(at.y - targetPosition_.y) < 1 && !reachedTarget_) {
    reachedTarget_ = true;
    OnReachedTarget(leaveScene_);
  }
  const Ref<SceneSwitch> cover = SceneSwitch::Instance();
  if (leaveScene_ && cover) {  // into the colour with which the next scene begins
    cover->color = BufferBackground::ChartColor();
    // The cover starts at 6 units from the target, is half there at 3.5 and closed at 1. That is
    // the distance at which the arrival counts, so the lab opens behind a full cover.
    cover->blackAlpha = Clamp01((6 - std::abs(at.y - targetPosition_.y)) / 5);
    cover->draw = cover->blackAlpha > 0;
  }
  if (leaveScene_ && reachedTarget_) OpenThrough("Lab");
  Owner().SetPosition(Toolkit::Follow(at, targetPosition_, lerpSpeed, Time::DeltaTime()));
}

// --- The blob's

void BlobCamera::OnCreate() {
  place_ = startPosition_ = targetPosition_ = Owner().Position();
  height_ = Get<Camera>()->orthographicSize;
}
// Narrow screens show as much of the read-out from side to side, and it stays at their lower edge.
void BlobCamera::OnFrame() {
  static constexpr float kNarrowest = 9 / 16.0f;
  Ref<Camera> camera = Get<Camera>();
  // At an aspect of 0.5 the size grows by 0.5625 / 0.5 = 1.125, which keeps the width of a 9 to 16
  // screen. Wider screens keep height_.
  camera->orthographicSize = height_ * std::max(1.0f, kNarrowest / camera->Aspect());
  place_ = Toolkit::Follow(place_, targetPosition_, 5, Time::DeltaTime());
  // Raised by the growth, the lower edge stays where it was. place_ is kept apart from the owner's
  // position so that the shift does not add up from frame to frame.
  Owner().SetPosition(place_ + Vector3(0, camera->orthographicSize - height_));
}

void PTBlobMagnet::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob) return;
  const Vector2 force = (Owner().Position() - blob->Position()).XY() * 10;
  // The pull grows with distance, 30 at 3 units, and ends beyond 10 units, so a blob far away is
  // left alone.
  if (force.Length() <= 100) blob->ApplyForce(force);
}

// --- The scene

void PeriodicTableController::OnStart() {
  Time::SetTargetFrameRate(60);
  BackButton::Instance()->OnBackButton.Add(this, &PeriodicTableController::OnBackButton);
  PeriodicTableCamera::Instance()->OnReachedTarget.Add(this, &PeriodicTableController::OnReachedTarget);
  BlobFaceController::Instance()->SpecialCamera = ItsBlobCamera->Get<Camera>();
}

void PeriodicTableController::OnReachedTarget(bool isLeaving) {
  // Leaving needs nothing here, since the table's camera opens the lab itself.
  if (!isLeaving) ItsBlobCamera->EnterScene();
}

void PeriodicTableController::OnBackButton() {
  // Static, so that they outlast this scene: the next one begins without a fade, under the chart
  // whose colour the cover has taken on.
  SceneSwitch::SkipNextFadeIn = PulldownChart::StartPulledDown = true;
  PeriodicTableCamera::Instance()->LeaveScene();
  ItsBlobCamera->LeaveScene();
  GridComponentsHandler::Instance()->LeaveScene();
  if (ContinuousMusicPlayer::Instance()) ContinuousMusicPlayer::Instance()->FadeOut();
  ScreenHandle::LeftPeriodicTableTime = Time::Now();
}

}  // namespace Periodo
