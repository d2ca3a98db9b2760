#pragma once
// Questions about objects and what they are part of.
#include <string>

#include "engine/physics3d/Collider3D.h"

namespace Drivlo {

struct QVUtilities {
  // The collider is part of the object; false when there is none.
  static bool GameObjectContainsCollider(const engine::Ref<engine::SceneObject>& go,
                                         const engine::Collider3D& c);
  // These two ask the object itself, too.
  static bool HasAncestorWithTag(const engine::SceneObject& obj, const std::string& tagName);
  static bool HasAncestorWithComponent(const engine::SceneObject& obj, const std::string& cname);

  static bool ApproxEqual(float f1, float f2, float threshold) { return std::abs(f1 - f2) < threshold; }
  static bool ApproxEqual(const engine::Vector3& vec1, const engine::Vector3& vec2, float threshold);
  static bool ApproxEqual(const engine::Quaternion& quat1, const engine::Quaternion& quat2, float threshold);
};

}  // namespace Drivlo
