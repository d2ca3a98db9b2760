#pragma once
// Painted parts that are pressed into the body, such as mouths with a palate.
#include <vector>

#include "toolkit/bodies/build/Figure.h"
#include "toolkit/bodies/build/Surface.h"

namespace Toolkit::BodyBuild {

class Dents {
 public:
  Dents(const BodyParts& parts, const std::vector<int>& piece);

  // Which of them a place lies in, a bit each.
  using Set = unsigned;
  Set At(const engine::Vector3& p) const;
  // How far in: the edge itself stays where it is.
  float Depth(const engine::Vector3& p) const;
  // The place in a shape's parts (or those at rest), pressed in by the dents of the set.
  SurfaceSpot Press(const BodyParts& parts, const engine::Vector3& p, Set in, float depth) const;

 private:
  float Pressed(const BodyParts& parts, const engine::Vector3& p, Set in, bool beyond) const;
  const BodyParts& parts_;
  const std::vector<int>& piece_;
  std::vector<int> dents_;
};

}  // namespace Toolkit::BodyBuild
