#pragma once
// How much each bone moves a place of a figure's surface.
#include <vector>

#include "engine/render/Mesh.h"
#include "toolkit/bodies/build/Figure.h"

namespace Toolkit::BodyBuild {

class Skin {
 public:
  Skin(const Figure& figure, const std::vector<int>& piece) : figure_(figure), piece_(piece) {}
  std::vector<float> Weights(const engine::Vector3& p) const;  // one a bone, 1 together
  static engine::BoneWeight Strongest(std::vector<float> weights);

 private:
  std::vector<float> Distances(const engine::Vector3& p) const;
  void AddAlong(const Skeleton::Chain& chain, const engine::Vector3& p, float share,
                std::vector<float>& weights) const;
  const Figure& figure_;
  const std::vector<int>& piece_;
};

}  // namespace Toolkit::BodyBuild
