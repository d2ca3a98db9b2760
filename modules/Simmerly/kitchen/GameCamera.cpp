/*
 * Keeps the camera at its starting place plus an eased offset that others ask for through MoveX
 * and MoveY, or at a fixed place and size once SetAnimationPos was called. OnStart remembers the
 * starting place and size, which Reset brings back, also when a tool is destroyed. The backdrop
 * follows the result.
 */
#include "modules/Simmerly/kitchen/GameCamera.h"

#include "engine/core/Time.h"
#include "modules/Simmerly/kitchen/Backdrop.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;

namespace Simmerly {

void GameCamera::OnStart() {
  camera_ = Get<Camera>();
  OrgPos = Owner().LocalPosition();
  size_ = camera_->orthographicSize;
  ToolLoader::Instance()->OnToolDestroyed.Add(this, &GameCamera::Reset);
}

void GameCamera::SetAnimationPos(Vector2 position, float size) {
  animateing_ = true;
  animationPos_ = position;
  animationSize_ = size;
}

void GameCamera::Reset() {
  animateing_ = false;
  offset_ = {};
  Owner().SetLocalPosition(OrgPos);
  camera_->orthographicSize = size_;
}

Rect GameCamera::View() const {
  Vector2 half(camera_->orthographicSize * camera_->Aspect(), camera_->orthographicSize),
      middle = Owner().Position().XY();
  return {middle.x - half.x, middle.y - half.y, 2 * half.x, 2 * half.y};
}

void GameCamera::OnLateFrame() {
  if (!camera_) return;
  float dt = Time::DeltaTime();
  offset_.x = Lerp(offset_.x, moveOffset_.x, 10 * dt);
  offset_.y = Lerp(offset_.y, moveOffset_.y, 10 * dt);
  // A request lasts for one frame. Who stops asking lets the camera glide back to its start.
  moveOffset_ = {};
  Owner().SetLocalPosition(animateing_ ? Vector3(animationPos_, OrgPos.z) : OrgPos + Vector3(offset_));
  if (animateing_) camera_->orthographicSize = animationSize_;
  // The backdrop gets the shift from the start and the zoom as a ratio: size 4 from 5 gives 0.8.
  if (Ref<Backdrop> room = Backdrop::Instance())
    room->Follow((Owner().LocalPosition() - OrgPos).XY(), camera_->orthographicSize / size_);
}

}  // namespace Simmerly
