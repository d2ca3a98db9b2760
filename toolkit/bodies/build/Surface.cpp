/*
 * Melts the chosen parts into one distance by folding them in, in the order of the list, so a
 * carved part cuts into what came before it and not into what follows. Painted parts add no shape.
 */
#include "toolkit/bodies/build/Surface.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Toolkit::BodyBuild {

using namespace engine;

float Surface::Distance(const Vector3& p) const {
  float all = 1e9f;
  for (int i : chosen_) {
    const BodyPart& part = parts_[i];
    if (part.IsPainted()) continue;
    bool carved = part.kind == BodyPart::Kind::kCarved;
    float soft = std::max(part.blend * 1.5f, 1e-5f), least = part.LeastDistance(p);
    // Beyond this gap the part would change nothing, so its exact distance is skipped.
    if (least > 0 && least > (carved ? -all : all) + soft) continue;
    float own = carved ? -part.Distance(p) : part.Distance(p);
    float blended = std::max(soft - std::abs(all - own), 0.0f) / soft;
    float more = blended * blended * blended * soft / 6;
    all = carved ? std::max(all, own) + more : std::min(all, own) - more;
  }
  return all;
}

float Surface::Bulge() const {
  float bulge = 0;
  for (int i : chosen_)
    if (!parts_[i].IsPainted()) bulge = std::max(bulge, parts_[i].blend * 0.35f);
  return bulge;
}

Bounds Surface::Box() const {
  Bounds box;
  bool first = true;
  for (int i : chosen_) {
    if (parts_[i].IsPainted() || parts_[i].kind == BodyPart::Kind::kCarved) continue;
    if (std::exchange(first, false))
      box = parts_[i].Box();
    else
      box.Encapsulate(parts_[i].Box());
  }
  return box;
}

}  // namespace Toolkit::BodyBuild
