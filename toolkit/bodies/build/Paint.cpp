#include "toolkit/bodies/build/Paint.h"

#include <algorithm>
#include <cmath>

namespace Toolkit::BodyBuild {

using namespace engine;
using Kind = BodyPart::Kind;

Paint::Paint(const Figure& figure, const std::vector<int>& piece)
    : figure_(figure), parts_(figure.Parts()), piece_(piece), apart_(parts_[piece[0]].kind == Kind::kApart) {
  for (int i : piece_) runs_ = runs_ || parts_[i].soft > 0;
}

int Paint::NearestSolid(const Vector3& p) const {
  int nearest = piece_[0];
  float least = 1e9f;
  for (int i : piece_) {
    const BodyPart& part = parts_[i];
    if (part.IsPainted() || part.LeastDistance(p) > std::max(least, 0.0f)) continue;
    float distance = part.Distance(p);
    if (part.kind == Kind::kCarved) distance = distance < 0.02f ? -1e3f : 1e9f;
    if (distance >= least) continue;
    least = distance;
    nearest = i;
  }
  return nearest;
}

// Whether a painted part colours that one: both on one bone or chain, or melted into one body.
bool Paint::Covers(const BodyPart& paint, const BodyPart& part) const {
  const Skeleton& bones = figure_.Bones();
  if (bones.Together(paint.boneIndex, part.boneIndex)) return true;
  if (!paint.IsPainted() || part.melted < 0) return false;
  return std::any_of(parts_.begin(), parts_.end(), [&](const BodyPart& other) {
    return other.melted == part.melted && bones.Together(paint.boneIndex, other.boneIndex);
  });
}

int Paint::Region(const Vector3& p, bool painted) const {
  int solid = NearestSolid(p);
  const BodyPart& part = parts_[solid];
  int region = part.soft > 0 ? 0 : Code(solid, part.Striped(p));
  if (!painted) {
    // What may be painted differently later stays apart.
    if (region && !apart_)
      for (int i : piece_)
        if (parts_[i].kind == Kind::kSolid && parts_[i].soft == 0 && parts_[i].color == part.color &&
            parts_[i].stripe == part.stripe && Covers(parts_[i], part))
          return Code(i, (region - 1) % 2);
    return region ? FirstOfSameColor(region) : 0;
  }
  for (int i : piece_) {
    const BodyPart& paint = parts_[i];
    if (!paint.IsPainted() || paint.soft > 0) continue;
    if (!apart_ && (i < solid || !Covers(paint, part))) continue;
    if (paint.Distance(p) >= 0) continue;
    if (paint.inside && !apart_ && parts_[paint.holder].Distance(p) >= 0) continue;
    region = Code(i, paint.Striped(p));
  }
  return region ? FirstOfSameColor(region) : 0;
}

int Paint::FirstOfSameColor(int region) const {
  const Color& color = ColorOf(region);
  for (int i : piece_) {
    if (parts_[i].soft > 0) continue;
    if (parts_[i].color == color) return Code(i, false);
    if (parts_[i].stripe > 0 && parts_[i].stripeColor == color) return Code(i, true);
  }
  return region;
}

// The colours of soft parts, by how near they are.
Color Paint::Mixed(const Vector3& p) const {
  float least = 1e9f, all = 0;
  for (int i : piece_)
    if (!parts_[i].IsPainted() && parts_[i].kind != Kind::kCarved)
      least = std::min(least, parts_[i].Distance(p));
  Color sum(0, 0, 0, 0);
  for (int i : piece_) {
    const BodyPart& part = parts_[i];
    if (part.IsPainted() || part.kind == Kind::kCarved) continue;
    float share = std::exp(-(part.Distance(p) - least) / std::max(part.soft, 0.01f) * 3);
    sum = sum + (part.Striped(p) ? part.stripeColor : part.color) * share;
    all += share;
  }
  return sum * (1 / all);
}

Color Paint::At(int region, const Vector3& p) const {
  Color color = region ? ColorOf(region) : Mixed(p);
  if (!region || !PartOf(region).IsPainted())
    for (int i : piece_)
      if (const BodyPart& part = parts_[i]; part.IsPainted() && part.soft > 0)
        color = Lerp(color, part.color, SmoothStep(0, 1, Clamp01(0.5f - part.Distance(p) / part.soft)));
  return color.WithAlpha(1);
}

}  // namespace Toolkit::BodyBuild
