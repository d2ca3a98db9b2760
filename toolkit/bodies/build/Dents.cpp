#include "toolkit/bodies/build/Dents.h"

#include <algorithm>
#include <cmath>

namespace Toolkit::BodyBuild {

using namespace engine;

Dents::Dents(const BodyParts& parts, const std::vector<int>& piece) : parts_(parts), piece_(piece) {
  for (int i : piece)
    if (parts[i].deep != 0) dents_.push_back(i);
}

Dents::Set Dents::At(const Vector3& p) const {
  Set in = 0;
  for (size_t i = 0; i < dents_.size(); ++i)
    if (parts_[dents_[i]].Distance(p) < 0) in |= 1u << i;
  return in;
}

float Dents::Depth(const Vector3& p) const {
  float depth = 1;
  for (int i : dents_) {
    if (parts_[i].inside) continue;
    float distance = parts_[i].Distance(p);
    if (distance < 0.004f) depth = std::min(depth, Clamp01((-distance - 0.002f) / 0.012f));
  }
  return depth;
}

float Dents::Pressed(const BodyParts& parts, const Vector3& p, Set in, bool beyond) const {
  float sum = 0;
  for (size_t i = 0; i < dents_.size(); ++i) {
    if (!(in >> i & 1)) continue;
    const BodyPart& dent = parts[dents_[i]];
    float inward = -dent.Distance(p) / std::abs(dent.deep), share = 1;
    if (inward < 0)
      share = beyond ? 2 * inward : 0;
    else if (inward <= 1)
      share = 1 - (1 - inward) * (1 - inward);
    sum += share * dent.deep;
  }
  return sum;
}

SurfaceSpot Dents::Press(const BodyParts& parts, const Vector3& p, Set in, float depth) const {
  Vector3 normal = Surface(parts, piece_).Slope(p, 0.012f).Normalized();
  if (!in) return {p, normal};
  size_t first = 0;
  while (!(in >> first & 1)) ++first;
  const BodyPart& dent = parts[dents_[first]];
  Vector3 way = dent.Side(dent.turned * Vector3(0, 0, -1));
  // The normal follows from two ways along the surface.
  Vector3 across =
      Cross(normal, std::abs(normal.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0)).Normalized();
  Vector3 up = Cross(normal, across);
  auto bent = [&](const Vector3& along) {
    constexpr float kStep = 0.006f;
    float rise = Pressed(parts, p + along * kStep, in, true) - Pressed(parts, p - along * kStep, in, true);
    return along + way * (rise / (2 * kStep));
  };
  return {p + way * (Pressed(parts, p, in, false) * depth), Cross(bent(across), bent(up)).Normalized()};
}

}  // namespace Toolkit::BodyBuild
