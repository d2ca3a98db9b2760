/*
 * Leads the lab's camera after its target, or after a finger on the background, and keeps the view
 * within the walls. LabDrag turns touches into shifts of freeModePos, which the camera approaches
 * in free mode. A new target, or a second without a finger, ends that mode and the camera goes
 * back to following.
 */
#include "modules/Periodo/cameras/LabCamera.h"

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/game/SceneSwitch.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouchState;

namespace Periodo {

void LabCamera::Fields(FieldVisitor& f) {
  f("LeftWall", LeftWall), f("RightWall", RightWall), f("TopWall", TopWall), f("BottomWall", BottomWall);
}

void LabCamera::SetTarget(SceneObject* target) {
  target_ = target;
  if (target) OnLabCamNewTarget();
}
void LabCamera::StartFreeMode() {
  freeMode_ = true;
  // Starting from the present position keeps the camera from jumping to where an earlier drag
  // ended.
  freeModePos = Owner().Position();
}

void LabCamera::OnFrame() {
  if (SceneSwitch::Instance() && SceneSwitch::Instance()->Faiding) return;
  if (!freeMode_ && !target_) return;
  const Vector3 before = Owner().Position();
  Vector3 place = before;
  if (freeMode_) {
    const Vector2 at = Lerp(before.XY(), freeModePos.XY(), 10 * Time::DeltaTime());
    place = {at.x, at.y, before.z};
  } else {
    place = {target_->Position().x, target_->Position().y, before.z};
  }
  KeepInside(place);
  // In free mode the place is already eased. When following, the place is the goal within the
  // walls, and the easing towards it happens here, from where the camera was.
  Owner().SetPosition(freeMode_ ? place : Lerp(before, place, 5 * Time::DeltaTime()));
}

// What the camera would show from there ends at the walls.
void LabCamera::KeepInside(Vector3& place) {
  Ref<Camera> camera = Get<Camera>();
  // The camera is really moved, because the viewport is measured from where it stands. OnFrame
  // sets the final position afterwards.
  Owner().SetPosition(place);
  auto keep = [&](const Ref<SceneObject>& wall, int axis, float edge) {
    if (!wall) return;
    const Vector3 seen = camera->WorldToViewport(wall->Position());
    const float at = axis == 0 ? seen.x : seen.y;
    // The wall is outside the picture or just at its edge, so nothing has to be moved.
    if (edge == 0 ? at < 0 : at > 1) return;
    const Vector3 shown =
        camera->ViewportToWorld(axis == 0 ? Vector3(edge, seen.y, seen.z) : Vector3(seen.x, edge, seen.z));
    if (axis == 0)
      freeModePos.x = place.x += wall->Position().x - shown.x;
    else
      freeModePos.y = place.y += wall->Position().y - shown.y;
    Owner().SetPosition(place);
  };
  keep(LeftWall, 0, 0);
  keep(RightWall, 0, 1);
  keep(TopWall, 1, 1);
  keep(BottomWall, 1, 0);
}

// --- A finger on the background

static float DpiScale() {
  const float dpi = Screen::Dpi();
  // A screen that reports no density counts as 160 dpi.
  return dpi > 0 ? dpi / 160 : 1;
}

void LabDrag::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &LabDrag::OnTouch}, TouchPriority::GUI);
  LabCamera::Instance()->OnLabCamNewTarget.Add(this, &LabDrag::Stop);
}

void LabDrag::Stop() {
  if (!std::exchange(draging_, false)) return;
  if (LabCamera::Instance()) LabCamera::Instance()->StopFreeMode();
}

void LabDrag::OnTouch(const Toolkit::TouchList& touches) {
  if (!Enabled()) return;
  if (!touch_) {
    touch_ = RoradeVoriz::FilterTouch(touches, STTouchState::Press);
    if (!touch_) return;
    lastPos_ = touch_->Position;
    dragDist_ = timeOut_ = 0;
    return;
  }
  if (touch_->Ended()) {
    // The drag itself goes on: OnFrame ends it after a second, and a finger put down before then
    // moves the camera at once.
    touch_ = {};
    return;
  }
  const Vector2 moved = touch_->Position - lastPos_;
  lastPos_ = touch_->Position;
  dragDist_ += moved.Length();
  Ref<LabCamera> camera = LabCamera::Instance();
  if (!draging_ && dragDist_ > 30 / DpiScale()) {
    draging_ = true;
    camera->StartFreeMode();
  }
  // The camera moves against the finger, so the room seems to move with it. At 320 dpi, 100 pixels
  // make 1.5 units.
  if (draging_) camera->freeModePos += Vector3(moved * (-0.03f / DpiScale()));
}

void LabDrag::OnFrame() {
  if (touch_ && touch_->Ended()) touch_ = {};
  if (!draging_ || touch_) return;
  timeOut_ += Time::DeltaTime();
  if (timeOut_ > 1) Stop();
}

}  // namespace Periodo
