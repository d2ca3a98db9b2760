/*
 * Holds the lists of mesh animations that GhostContainer turns into pose slots. The big shout and
 * the success pose can be given by name instead, and such a name leads to an
 * AnimationReferenceObject with a single pose in it.
 */
#pragma once
// The ghost's poses, as assets of the content.
#include "engine/scene/Asset.h"
#include "modules/Hushwick/game/AnimateQueued.h"

namespace Hushwick {

class GhostAnimations final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Single poses, not lists: they go straight to AnimateMoveSmooth and get no slot.
  engine::Ref<MeshAnimationAsset> flyRight, flyLeft;
  Animations idleAnimations, giggleAnimations, gaspoSmallAnimations, gaspoMediumAnimations,
      gaspoBigAnimations, spottedAnimations, successAnimations, openMouthAnimationsStart,
      openMouthAnimationsLoop, afterMediumGaspoAnimations, afterBigGaspoAnimations, eatPlumAnimations,
      eatChiliAnimations, eatSodaAnimations, plumGaspoAnimations, chiliGaspoAnimations, soapGaspoAnimations,
      listenAnimations, listenEndAnimations;
  // Where a list above is empty: names of assets that hold one each.
  std::vector<std::string> gaspoBigAnimStrings, successAnimStrings;
};

class AnimationListObject final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Animations animationList, animationList0, animationList1, animationList2, animationList3, animationList4;
};

// MakeRoomSlot loads one of these by name, so a single pose comes in without the others.
class AnimationReferenceObject final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("animToLoad", animToLoad); }
  engine::Ref<MeshAnimationAsset> animToLoad;
};

}  // namespace Hushwick
