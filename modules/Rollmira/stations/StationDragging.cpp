/*
 * Moves the view's pivot towards a target each tick, while a finger or a newly selected station
 * moves that target. A touch is first undecided, then either ignored or made a drag, and its end
 * asks the manager for a neighbour or for the same station again. Tick compares the pivot with the
 * target to tell leaving from arriving, and reports end, start and update to the manager
 * accordingly.
 */
#include "modules/Rollmira/stations/StationDragging.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

static constexpr float kMinDistForStationChange = 0.12f, kMinDistForStationReached = 0.1f;

StationManager& StationDragging::Manager() const { return static_cast<StationManager&>(*master); }

void StationDragging::Setup() {
  if (!slidingPivotTransform) slidingPivotTransform = trans;
  target_ = slidingPivotTransform->Position();
  targetRotation_ = slidingPivotTransform->Rotation();
}

// Half as far as the finger, against its way.
static float WorldPerPixel() {
  float width = static_cast<float>(Screen::Width());
  float seen = STTouch::ScreenPositionAtZ({width, 0}, 0).x - STTouch::ScreenPositionAtZ({0, 0}, 0).x;
  return -std::abs(seen) / width / 2;
}

// A jump snaps the pivot at once; with animate only the target moves, and Tick sees the distance
// and starts the movement.
void StationDragging::SetDraggingTargetFromStation(const Station& station, bool animate) {
  const SceneObject& place = station.GetTargetTransform();
  target_ = place.Position();
  targetRotation_ = place.Rotation();
  movementDirection_ = station.Owner().Right();
  if (animate) return;
  StartMoving();
  slidingPivotTransform->SetPosition(target_);
  slidingPivotTransform->SetRotation(targetRotation_);
}

void StationDragging::StartMoving() {
  // Ends the station once per movement, however often a drag or Tick asks.
  if (isMoving_) return;
  isMoving_ = true;
  TheGame().toolManager->SelectTool(ToolType::None);
  Manager().OnStationEnd();
}

// --- The finger

bool StationDragging::IsInterestedInTouch(const STTouch& touch) const {
  const Station& station = *Manager().station;
  float distance;
  return station.touchCollider && station.touchCollider->GetBounds().Raycast(touch.ToRay(), distance);
}

void StationDragging::StartDeciding(STTouch&, bool decreaseSensitivityToStartDrag) {
  // Permission to slide is renewed here, so switching it off lasts until the next touch.
  isWaitingToDecide_ = slideCanStartDragging = hasTouch_ = true;
  isDragging_ = false;
  decreaseSensitivity_ = decreaseSensitivityToStartDrag;
}

void StationDragging::PassedTouchToStation() { isWaitingToDecide_ = isDragging_ = hasTouch_ = false; }

void StationDragging::OnTouchUpdate(STTouch& touch) {
  if (isWaitingToDecide_ && slideCanStartDragging) {
    // Vertical is asked first, so a diagonal slide does not drag the counter.
    if (touch.VerticallySlided() || (decreaseSensitivity_ && touch.FramesDown > 10)) {
      isWaitingToDecide_ = false;
    } else if (touch.HorizontallySlided()) {
      isWaitingToDecide_ = false;
      isDragging_ = true;
      StartMoving();
    }
  }
  if (isDragging_) Follow(touch);
}

void StationDragging::Follow(const STTouch& touch) {
  const SceneObject& home = Manager().station->GetTargetTransform();
  Vector2 limits = Manager().station->movementLimits;
  // Only the offset along the movement axis is kept; Tick lets the pivot catch up.
  float x = Dot(target_ - home.Position(), movementDirection_);
  float moved = x + (touch.Position.x - touch.PrevPosition.x) * WorldPerPixel();
  target_ = home.Position() + movementDirection_ * Utils::SoftClamp(x, moved, limits, 0.5f);
}

void StationDragging::OnTouchEnd(STTouch& touch) {
  // The last movement must count before the flags are cleared.
  OnTouchUpdate(touch);
  bool wasDragging = isDragging_;
  isWaitingToDecide_ = true;
  Vector2 way = touch.Position - touch.StartPosition;
  float speed = 0;
  if (!touch.HorizontallySlided())
    speed = -Dot(target_ - Manager().station->GetTargetTransform().Position(), movementDirection_);
  else if (!touch.VerticallySlided() && std::abs(way.x) > 2 * std::abs(way.y))
    speed = way.x * 10;
  isDragging_ = hasTouch_ = false;
  if (!wasDragging && !(slideCanStartDragging && touch.HorizontallySlided())) return;
  // A finger going right gives a positive speed and so -1, the station before; 0 selects the same
  // station, which pulls the target back home.
  int delta = std::abs(speed) < kMinDistForStationChange ? 0 : speed > 0 ? -1 : 1;
  Manager().SelectStationWithDeltaIndex(delta);
}

// --- The way there

void StationDragging::Tick() {
  StationManager& manager = Manager();
  SceneObject& pivot = *slidingPivotTransform;
  float away = Distance(pivot.Position(), target_);
  if (!isMoving_) {
    if (away > kMinDistForStationReached)
      StartMoving();
    else
      manager.OnStationUpdate();
  } else if (away <= kMinDistForStationReached && !hasTouch_) {
    // Arrival waits until the finger is off, even when the pivot is already close.
    isMoving_ = false;
    speedFactor = 1;
    manager.OnStationStart();
  }
  Vector3 before = pivot.Position();
  pivot.SetPosition(Lerp(before, target_, Time::DeltaTime() * 10 * speedFactor));
  // The step of this tick, not a speed per second.
  velocity_ = pivot.Position() - before;
  pivot.SetRotation(Slerp(pivot.Rotation(), targetRotation_, Clamp01(Time::DeltaTime() * 10)));
}

}  // namespace Rollmira
