#include "toolkit/bodies/build/Surface.h"

#include <algorithm>
#include <cmath>

namespace Toolkit::BodyBuild {

using namespace engine;

float Surface::Distance(const Vector3& p) const {
  float all = 1e9f;
  for (int i : chosen_) {
    const BodyPart& part = parts_[i];
    if (part.IsPainted()) continue;
    bool carved = part.kind == BodyPart::Kind::kCarved;
    float soft = std::max(part.blend * 1.5f, 1e-5f), least = part.LeastDistance(p);
    if (least > 0 && least > (carved ? -all : all) + soft) continue;
    float own = carved ? -part.Distance(p) : part.Distance(p);
    float blended = std::max(soft - std::abs(all - own), 0.0f) / soft;
    float more = blended * blended * blended * soft / 6;
    all = carved ? std::max(all, own) + more : std::min(all, own) - more;
  }
  return all;
}

Vector3 Surface::Slope(const Vector3& p, float step) const {
  static const Vector3 kCorners[] = {{1, -1, -1}, {-1, -1, 1}, {-1, 1, -1}, {1, 1, 1}};
  Vector3 slope;
  for (const Vector3& corner : kCorners) slope += corner * Distance(p + corner * step);
  return slope / (4 * step);
}

Vector3 Surface::Onto(Vector3 p, int rounds, float longestStep) const {
  for (int i = 0; i < rounds; ++i) {
    Vector3 slope = Slope(p, 0.004f);
    p -= slope * Clamp(Distance(p) / std::max(slope.SqrLength(), 0.2f), -longestStep, longestStep);
  }
  return p;
}

}  // namespace Toolkit::BodyBuild
