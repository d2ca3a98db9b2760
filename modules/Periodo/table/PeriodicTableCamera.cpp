/*
 * Steers the camera over the table. Start sets it close to one cell, and fingers then change the
 * target through Move, while Tick glides the camera towards target and zoom. KeepInTable bounds
 * the target by the wanted zoom, so that zoom has to be set first. After LeaveScene fingers are
 * ignored.
 */
#include "modules/Periodo/table/PeriodicTableCamera.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "modules/Periodo/lab/LabController.h"

using namespace engine;

namespace Periodo {

static constexpr float kMinZoom = 2, kMargin = 0.35f;

float PeriodicTableCamera::MaxZoom() const {
  return std::max(table_.height / 2 + kMargin, (table_.width / 2 + kMargin) / camera_->Aspect());
}

void PeriodicTableCamera::Start(Camera& camera, const Rect& table, Vector2 cell) {
  camera_ = &camera;
  table_ = table;
  tour_ = 1;
  targetPosition_ = cell;
  camera.orthographicSize = wantedZoom_ = kMinZoom;
  KeepInTable();
  // Begins 2 above its target, so the first ticks glide down.
  camera.Owner().SetPosition(Vector3(targetPosition_ + Vector2(0, 2), camera.Owner().Position().z));
}

// --- Fingers

void PeriodicTableCamera::Move(const std::vector<Vector2>& fingers, float seconds) {
  // When a finger comes or goes the positions don't pair up, so that call only remembers them;
  // otherwise the view would leap.
  const bool isSame = fingers.size() == prevTouchPositions_.size();
  if (!leaveScene_ && isSame && fingers.size() == 1) Drag(prevTouchPositions_[0], fingers[0]);
  if (!leaveScene_ && isSame && fingers.size() == 2) Pinch(fingers, seconds);
  prevTouchPositions_ = fingers;
}

// The target goes against the finger, so the table seems to follow it.
void PeriodicTableCamera::Drag(Vector2 from, Vector2 to) {
  targetPosition_ -= WorldAt(*camera_, to) - WorldAt(*camera_, from);
  KeepInTable();
}

void PeriodicTableCamera::Pinch(const std::vector<Vector2>& to, float seconds) {
  static constexpr float kFastest = 20;  // a second
  const Vector2 before[] = {WorldAt(*camera_, prevTouchPositions_[0]),
                            WorldAt(*camera_, prevTouchPositions_[1])};
  const Vector2 now[] = {WorldAt(*camera_, to[0]), WorldAt(*camera_, to[1])};
  // Ends the tour, or its end would undo the zoom chosen here.
  tour_ = 0;
  targetPosition_ += before[0] - now[0] + before[1] - now[1];
  // Fingers that close from 4 apart to 3 ask for a zoom larger by 1, which shows more.
  const float wanted = Distance(before[0], before[1]) - Distance(now[0], now[1]) + camera_->orthographicSize;
  wantedZoom_ =
      MoveTowards(camera_->orthographicSize, Clamp(wanted, kMinZoom, MaxZoom()), kFastest * seconds);
  camera_->orthographicSize = wantedZoom_;
  KeepInTable();
}

void PeriodicTableCamera::KeepInTable() {
  const Vector2 half(wantedZoom_ * camera_->Aspect(), wantedZoom_), middle = table_.Center();
  // How far the middle of the view may stray. Where the view is larger than the table this is 0,
  // which centres it.
  const Vector2 free(std::max(0.0f, table_.width / 2 + kMargin - half.x),
                     std::max(0.0f, table_.height / 2 + kMargin - half.y));
  targetPosition_ = {Clamp(targetPosition_.x, middle.x - free.x, middle.x + free.x),
                     Clamp(targetPosition_.y, middle.y - free.y, middle.y + free.y)};
}

// --- Its ways

void PeriodicTableCamera::LeaveScene() {
  leaveScene_ = true;
  tour_ = 0;
  // Lies outside what KeepInTable allows; with tour_ at 0, Tick won't call that and pull it back.
  targetPosition_.y = table_.y - camera_->orthographicSize - 2;
}

bool PeriodicTableCamera::Tick(float seconds) {
  const float speed = tour_ > 0 || leaveScene_ ? 6 : 10;
  // Passes zero once, as tour_ is no longer above 0 afterwards.
  if (tour_ > 0 && (tour_ -= seconds) <= 0) {
    wantedZoom_ = MaxZoom();
    KeepInTable();
  }
  if (wantedZoom_ > MaxZoom()) wantedZoom_ = MaxZoom();  // the screen was turned
  SceneObject& owner = camera_->Owner();
  const Vector2 at = owner.Position().XY();
  // Goes a share of what is left: at speed 6 a frame of 0.05 seconds covers 30 percent. The clamp
  // keeps a slow frame from overshooting.
  owner.SetPosition(Vector3(at + (targetPosition_ - at) * Clamp01(seconds * speed), owner.Position().z));
  camera_->orthographicSize += (wantedZoom_ - camera_->orthographicSize) * Clamp01(seconds * 5);
  return leaveScene_ && std::abs(owner.Position().y - targetPosition_.y) < 1;
}

}  // namespace Periodo
