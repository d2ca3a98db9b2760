#pragma once
// A small picture in a corner of the screen that follows an object.
#include "engine/core/Math.h"
#include "engine/render/Camera.h"
#include "framework/debug/overlay/DevUISettings.h"

namespace MirelDebug {

class DebugCamera {
 public:
  void Follow(engine::SceneObject& parent, WindowLocation dock);  // each frame
  engine::Ref<engine::SceneObject> Target;                        // none: there is no picture

 private:
  void Create(engine::SceneObject& parent);
  engine::Ref<engine::Camera> m_DebugCamera;
  engine::Vector3 m_DebugCameraVelocity;
};

}  // namespace MirelDebug
