#pragma once
// Screen points in the world, at the depth of an object.
#include <string>

#include "engine/render/Camera.h"
#include "framework/play/touch/Touch.h"

namespace MirelTouch {

class CameraUtils {
 public:
  // The first tagged camera below the object's root; none when there is none.
  static engine::Ref<engine::Camera> FindRootCamera(engine::SceneObject* object,
                                                    const std::string& tag = "MainCamera");
  static engine::Vector3 ScreenToWorldPoint(engine::Vector2 point, engine::SceneObject& object,
                                            const engine::Camera& camera);
  static engine::Vector3 TouchToWorldPoint(const Touch& touch, engine::SceneObject& object,
                                           const engine::Camera& camera) {
    return ScreenToWorldPoint(touch.Position(), object, camera);
  }
};

}  // namespace MirelTouch
