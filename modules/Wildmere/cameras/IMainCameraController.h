#pragma once
// One of the two cameras that look at the land.
#include "modules/Wildmere/cameras/CullableCamera.h"

namespace Wildmere {

class IMainCameraController {
 public:
  virtual ~IMainCameraController() = default;
  virtual engine::Camera& GetCamera() const = 0;
  virtual CullableCamera& GetCullableCamera() const = 0;
  virtual engine::SceneObject& GetTrans() const = 0;
  virtual void EnableCamera() = 0;
  virtual void DisableCamera() = 0;
};

}  // namespace Wildmere
