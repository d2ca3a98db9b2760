#pragma once
// What parts of a figure are together: joined in order, each blended softly into those before it.
#include <vector>

#include "toolkit/bodies/build/BodyPart.h"

namespace Toolkit::BodyBuild {

class Surface {
 public:
  Surface(const std::vector<BodyPart>& parts, const std::vector<int>& chosen)
      : parts_(parts), chosen_(chosen) {}

  float Distance(const engine::Vector3& p) const;                              // below zero inside
  engine::Vector3 Slope(const engine::Vector3& p, float step = 0.008f) const;  // outwards
  // The nearest place of it, for places not far from it.
  engine::Vector3 Onto(engine::Vector3 p, int rounds, float longestStep = 0.05f) const;

 private:
  const std::vector<BodyPart>& parts_;
  const std::vector<int>& chosen_;
};

}  // namespace Toolkit::BodyBuild
