#pragma once
// A flip-book of the house that a puppet acts.
#include "modules/Hushwick/animation/MeshAnimationAsset.h"
#include "toolkit/pictures/flipbooks/puppet/PuppetBook.h"

namespace Hushwick {

class PuppetAnimation final : public Toolkit::PuppetAnimationOf<MeshAnimationAsset> {
 public:
  std::vector<engine::Vector2> GetPolyColliderPoints(int index) const override {
    return book_.LitOutline(index);
  }
};

}  // namespace Hushwick
