/*
 * Finds a tagged camera in an object's tree and turns screen points into world points level with
 * an object.
 */
#include "framework/play/spare/CameraUtils.h"

using namespace engine;

namespace MirelTouch {

Ref<Camera> CameraUtils::FindRootCamera(SceneObject* object, const std::string& tag) {
  if (!object) return {};
  for (const Ref<Camera>& camera : object->Root().GetAllBelow<Camera>())
    if (camera->Owner().HasTag(tag)) return camera;
  return {};
}

Vector3 CameraUtils::ScreenToWorldPoint(Vector2 point, SceneObject& object, const Camera& camera) {
  // Depth is measured along world z: an object at 5 seen from -10 gives 15.
  return camera.ScreenToWorld({point.x, point.y, object.Position().z - camera.Owner().Position().z});
}

}  // namespace MirelTouch
