#pragma once
// Moss has eyes on stalks, which lag softly behind as it moves: they all look at one place ahead, which is
// pulled along by a spring.
#include <vector>

#include "modules/Greenvat/figure/CharacterSubcomponent.h"

namespace Greenvat {

class MossEyes final : public CharacterSubcomponent {
 public:
  explicit MossEyes(const std::vector<engine::Ref<engine::SceneObject>>& pivots);
  void Setup() override;
  void Tick() override;
  const engine::Vector3& LookAtTarget() const { return lookAtTarget_; }

  float toTarget = 20, lookAtDistance = 10, lookAtToTarget = 10, lookAtDamp = 20;

 private:
  struct MossEye {
    engine::Ref<engine::SceneObject> pivotTransform;
    engine::Quaternion pivotRotationCorrector_;  // at rest, against the figure
  };
  engine::Vector3 Anchor() const;
  std::vector<MossEye> eyes_;
  engine::Vector3 lookAtTarget_, lookAtTargetVelocity_;
};

}  // namespace Greenvat
