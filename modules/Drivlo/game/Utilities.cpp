/*
 * Answers questions about an object's place in the hierarchy by walking up through its parents,
 * and compares vectors and rotations within a tolerance.
 */
#include "modules/Drivlo/game/Utilities.h"

#include <algorithm>

using namespace engine;

namespace Drivlo {

bool QVUtilities::GameObjectContainsCollider(const Ref<SceneObject>& go, const Collider3D& c) {
  return go && c.Owner().IsBelow(*go);
}

bool QVUtilities::HasAncestorWithTag(const SceneObject& obj, const std::string& tagName) {
  for (const SceneObject* at = &obj; at; at = at->Parent())
    if (at->HasTag(tagName)) return true;
  return false;
}

bool QVUtilities::HasAncestorWithComponent(const SceneObject& obj, const std::string& cname) {
  for (const SceneObject* at = &obj; at; at = at->Parent())
    if (std::any_of(at->Components().begin(), at->Components().end(),
                    [&](const Component* component) { return ClassName(typeid(*component)) == cname; }))
      return true;
  return false;
}

bool QVUtilities::ApproxEqual(const Vector3& vec1, const Vector3& vec2, float threshold) {
  // Each axis is judged alone: with a threshold of 0.1, a difference of 0.09 on all three passes,
  // though the points are about 0.16 apart.
  return ApproxEqual(vec1.x, vec2.x, threshold) && ApproxEqual(vec1.y, vec2.y, threshold) &&
         ApproxEqual(vec1.z, vec2.z, threshold);
}
bool QVUtilities::ApproxEqual(const Quaternion& quat1, const Quaternion& quat2, float threshold) {
  // The four numbers are compared, not the rotations: q and -q turn a thing equally but count as
  // different.
  return ApproxEqual(quat1.w, quat2.w, threshold) && ApproxEqual(quat1.x, quat2.x, threshold) &&
         ApproxEqual(quat1.y, quat2.y, threshold) && ApproxEqual(quat1.z, quat2.z, threshold);
}

}  // namespace Drivlo
