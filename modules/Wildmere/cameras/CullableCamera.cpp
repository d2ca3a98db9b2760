/*
 * Keeps a camera's position, direction and frustum until the frame or the camera's place version
 * changes, so that many tests share one calculation.
 */
#include "modules/Wildmere/cameras/CullableCamera.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Wildmere {

Camera& CullableCamera::GetCamera() {
  if (!cam_) cam_ = Get<Camera>();
  return *cam_;
}

// It may have moved or changed its lens since somebody asked.
const CullableCamera& CullableCamera::Now() {
  const SceneObject& trans = GetCamera().Owner();
  if (std::exchange(frame_, Time::FrameCount()) == Time::FrameCount() && place_ == trans.PlaceVersion())
    return *this;
  place_ = trans.PlaceVersion();
  position = trans.Position();
  forward = trans.Forward();
  frustumPlanes_.emplace(cam_->ProjectionMatrix() * cam_->ViewMatrix());
  return *this;
}

bool CullableCamera::CullRayMeets(const Bounds& bounds) const {
  float distance = 0;
  // A hit at or beyond CullRayLength does not count: that box lies past the ray's end.
  return CullRayEnable && bounds.Raycast(CullRay, distance) && distance < CullRayLength;
}

}  // namespace Wildmere
