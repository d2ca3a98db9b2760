#pragma once
// He who was scared in the attic climbs down outside.
#include <memory>

#include "modules/Hushwick/game/AnimateQueued.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class ClimbingVictimContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnFrame() override;
  void SetClimbingAnim(engine::Ref<MeshAnimationAsset> animation) { animAssetToUse_ = std::move(animation); }

 private:
  void Climb(std::string victim);
  float moveSpeed = 0.2f;
  engine::Ref<MeshAnimationAsset> animAssetToUse_;
  std::unique_ptr<AnimateQueued> animatorToUse_;
  bool seen_ = false;
};

}  // namespace Hushwick
