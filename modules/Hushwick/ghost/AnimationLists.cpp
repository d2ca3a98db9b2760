/*
 * Hands each pose list to the engine's field visitor together with the text it goes by. The texts
 * are separate from the C++ names: renaming a member leaves its text as it was, and a member that
 * is missing from these calls is one the visitor never sees.
 */
#include "modules/Hushwick/ghost/AnimationLists.h"

#include "engine/core/Fields.h"

namespace Hushwick {

void GhostAnimations::Fields(engine::FieldVisitor& f) {
  f("flyRight", flyRight), f("flyLeft", flyLeft), f("idleAnimations", idleAnimations),
      f("giggleAnimations", giggleAnimations);
  f("gaspoSmallAnimations", gaspoSmallAnimations), f("gaspoMediumAnimations", gaspoMediumAnimations);
  // Two kinds of list share a prefix: gaspoBigAnimations holds poses, gaspoBigAnimStrings holds
  // names of assets to load in their place.
  f("gaspoBigAnimations", gaspoBigAnimations), f("gaspoBigAnimStrings", gaspoBigAnimStrings);
  f("spottedAnimations", spottedAnimations), f("successAnimations", successAnimations);
  f("successAnimStrings", successAnimStrings), f("openMouthAnimationsStart", openMouthAnimationsStart);
  f("openMouthAnimationsLoop", openMouthAnimationsLoop),
      f("afterMediumGaspoAnimations", afterMediumGaspoAnimations);
  f("afterBigGaspoAnimations", afterBigGaspoAnimations), f("eatPlumAnimations", eatPlumAnimations);
  f("eatChiliAnimations", eatChiliAnimations), f("eatSodaAnimations", eatSodaAnimations);
  f("plumGaspoAnimations", plumGaspoAnimations), f("chiliGaspoAnimations", chiliGaspoAnimations);
  f("soapGaspoAnimations", soapGaspoAnimations), f("listenAnimations", listenAnimations);
  f("listenEndAnimations", listenEndAnimations);
}

void AnimationListObject::Fields(engine::FieldVisitor& f) {
  f("animationList", animationList), f("animationList0", animationList0), f("animationList1", animationList1);
  f("animationList2", animationList2), f("animationList3", animationList3),
      f("animationList4", animationList4);
}

}  // namespace Hushwick
