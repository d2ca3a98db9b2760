/*
 * Takes six planes from a clip matrix and rejects boxes that lie wholly behind one.
 */
#include "engine/render/Frustum.h"

namespace engine {

Frustum::Frustum(const Matrix4& m) {
  for (int i = 0; i < 6; ++i) {
    int row = i / 2;
    float sign = i % 2 ? -1.0f : 1.0f;
    // Row 3 plus or minus another row: w + x >= 0 is the left side, w - x >= 0 the right.
    auto at = [&](int column) { return m.At(3, column) + sign * m.At(row, column); };
    planes_[i] = {at(0), at(1), at(2), at(3)};
  }
}

bool Frustum::Touches(const Bounds& b) const {
  for (const Vector4& p : planes_) {
    float center = p.x * b.center.x + p.y * b.center.y + p.z * b.center.z + p.w;
    // Normal (1, 0, 0) and extents (2, 3, 4) reach 2.
    float reach = std::fabs(p.x) * b.extents.x + std::fabs(p.y) * b.extents.y + std::fabs(p.z) * b.extents.z;
    if (center + reach < 0) return false;
  }
  return true;
}

}  // namespace engine
