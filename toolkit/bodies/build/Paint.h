#pragma once
// The colours of one surface of a figure. A region is what has one colour and a crisp edge.
#include <vector>

#include "toolkit/bodies/build/Figure.h"

namespace Toolkit::BodyBuild {

class Paint {
 public:
  Paint(const Figure& figure, const std::vector<int>& piece);

  // Region 0 has colours that run into each other. Without `painted` it is that of the solid parts alone.
  int Region(const engine::Vector3& p, bool painted = true) const;
  engine::Color At(int region, const engine::Vector3& p) const;
  bool RunsTogether() const { return runs_; }

 private:
  static int Code(int part, bool striped) { return 1 + part * 2 + striped; }
  const BodyPart& PartOf(int region) const { return parts_[(region - 1) / 2]; }
  const engine::Color& ColorOf(int region) const {
    return (region - 1) % 2 ? PartOf(region).stripeColor : PartOf(region).color;
  }
  int NearestSolid(const engine::Vector3& p) const;
  bool Covers(const BodyPart& paint, const BodyPart& part) const;
  int FirstOfSameColor(int region) const;
  engine::Color Mixed(const engine::Vector3& p) const;

  const Figure& figure_;
  const BodyParts& parts_;
  const std::vector<int>& piece_;
  bool apart_, runs_ = false;
};

}  // namespace Toolkit::BodyBuild
