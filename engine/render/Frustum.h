#pragma once
// The space that a camera sees.
#include "engine/core/Math.h"

namespace engine {

class Frustum {
 public:
  explicit Frustum(const Matrix4& worldToClip);
  // May say yes to something just outside of a corner, never no to something inside.
  bool Touches(const Bounds& bounds) const;

 private:
  Vector4 planes_[6];
};

}  // namespace engine
