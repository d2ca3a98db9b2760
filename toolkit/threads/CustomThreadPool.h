#pragma once
// Work beside the frame. Tasks know nothing of scene objects, which belong to the main thread: they get what
// they need as values, places as SafeTransform, and say themselves when they are done. What they throw is
// lost.
#include <functional>

#include "engine/core/Math.h"

namespace engine {
class SceneObject;
}

namespace Toolkit {

class CustomThreadPool {
 public:
  static void RunAsync(std::function<void()> task);  // in order; the first call starts the threads
  static void Dispose();                             // returns when everything that was asked for is done
};

// Where an object was when it was last updated.
struct SafeTransform {
  engine::Matrix4 localToWorldMatrix, worldToLocalMatrix;
  engine::Vector3 position;
  engine::Quaternion rotation;

  void Update(const engine::SceneObject& trans);
  engine::Vector3 TransformPoint(const engine::Vector3& p) const { return localToWorldMatrix.Point(p); }
  engine::Vector3 InverseTransformPoint(const engine::Vector3& p) const {
    return worldToLocalMatrix.Point(p);
  }
  // Scaled, too.
  engine::Vector3 TransformDirection(const engine::Vector3& d) const {
    return localToWorldMatrix.Direction(d);
  }
  engine::Vector3 InverseTransformDirection(const engine::Vector3& d) const {
    return worldToLocalMatrix.Direction(d);
  }
};

}  // namespace Toolkit
