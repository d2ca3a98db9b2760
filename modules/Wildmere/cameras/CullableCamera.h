#pragma once
// What a camera sees, for the land that decides by itself what it draws; and what it looks at, so that
// nothing stands in between.
#include <optional>

#include "engine/render/Camera.h"
#include "engine/render/Frustum.h"

namespace Wildmere {

class CullableCamera final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  const Vector3& Position() { return Now().position; }
  bool CullTestBounds(const engine::Bounds& bounds) { return Now().frustumPlanes_->Touches(bounds); }
  bool CullTestPlane(const Vector3& normal) { return Dot(Now().forward, normal) < 0; }  // faces the camera
  engine::Camera& GetCamera();

  bool CullRayEnable = false;
  engine::Ray CullRay;  // towards what it follows or comes to
  float CullRayLength = 0;
  bool CullRayMeets(const engine::Bounds& bounds) const;

 private:
  const CullableCamera& Now();
  engine::Ref<engine::Camera> cam_;
  std::optional<engine::Frustum> frustumPlanes_;
  Vector3 position, forward;
  int64_t frame_ = -1;
  uint32_t place_ = 0;
};

}  // namespace Wildmere
