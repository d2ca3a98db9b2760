#pragma once
// What parts of a figure are together: joined in order, each blended softly into those before it.
#include <vector>

#include "toolkit/bodies/build/BodyPart.h"
#include "toolkit/nets/RoundSurface.h"

namespace Toolkit::BodyBuild {

class Surface final : public RoundSurface {
 public:
  Surface(const std::vector<BodyPart>& parts, const std::vector<int>& chosen)
      : parts_(parts), chosen_(chosen) {}

  float Distance(const engine::Vector3& p) const override;
  engine::Bounds Box() const override;
  float Bulge() const override;

 private:
  const std::vector<BodyPart>& parts_;
  const std::vector<int>& chosen_;
};

}  // namespace Toolkit::BodyBuild
