/*
 * Moves and zooms the kitchen camera and takes the backdrop's camera along. Requests from MoveX,
 * MoveY and MoveZ are eased into Offset each late frame, unless an animation position has taken
 * over; Reset ends that and puts everything back at once. SizeAt gives the scale that Seen and
 * OnPlane use to go between a depth and the picture.
 */
#include "modules/Simmerly/cameras/GameCamera.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/Backdrop.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;

namespace Simmerly {

void GameCamera::OnStart() {
  camera_ = Get<Camera>();
  OrgPos = Owner().LocalPosition();
  size_ = camera_->orthographicSize;
  // A tool may have left an animation position or a depth behind, so its end brings the camera
  // home.
  ToolLoader::Instance()->OnToolDestroyed.Add(this, &GameCamera::Reset);
}

void GameCamera::SetAnimationPos(Vector2 position, float size) {
  animateing_ = true;
  animationPos_ = position;
  animationSize_ = size;
}

void GameCamera::Reset() {
  animateing_ = false;
  Offset = {};
  moveOffsetZ_ = 0;
  Owner().SetLocalPosition(OrgPos);
  camera_->orthographicSize = size_;
}

Rect GameCamera::View() const {
  Vector2 half(camera_->orthographicSize * camera_->Aspect(), camera_->orthographicSize),
      middle = Owner().Position().XY();
  return {middle.x - half.x, middle.y - half.y, 2 * half.x, 2 * half.y};
}

static constexpr float kDistance = 15;  // from the kitchen's ground

float GameCamera::SizeAt(float z) const {
  float away = kDistance - Offset.z;
  // With no offset, things at -5 are seen 15 / 10 = 1.5 times as large. The lower bound of 1 keeps
  // the divisor positive for things at or behind the camera.
  return away / std::max(1.f, away + z);
}

Vector2 GameCamera::Seen(Vector2 place, float z) const {
  Vector2 middle = Owner().Position().XY();
  return middle + (place - middle) * SizeAt(z);
}
Vector2 GameCamera::OnPlane(Vector2 seen, float z) const {
  Vector2 middle = Owner().Position().XY();
  return middle + (seen - middle) / SizeAt(z);
}

void GameCamera::OnLateFrame() {
  if (!camera_) return;
  float dt = Time::DeltaTime();
  Offset.x = Lerp(Offset.x, moveOffset_.x, 20 * dt);
  Offset.y = Lerp(Offset.y, moveOffset_.y, 10 * dt);
  Offset.z = Lerp(Offset.z, moveOffsetZ_, 10 * dt);
  // Sideways requests last one frame, so the camera drifts back once nobody asks; the depth
  // request stays.
  moveOffset_ = {};
  Owner().SetLocalPosition(animateing_ ? Vector3(animationPos_, OrgPos.z)
                                       : OrgPos + Vector3(Offset.x, Offset.y));
  // An offset of 3 towards the kitchen leaves 1 - 3 / 15 = 0.8 of the usual size.
  camera_->orthographicSize = animateing_ ? animationSize_ : size_ * (1 - Offset.z / kDistance);
  if (Ref<Backdrop> room = Backdrop::Instance())
    room->Follow((Owner().LocalPosition() - OrgPos).XY(), camera_->orthographicSize / size_);
}

}  // namespace Simmerly
