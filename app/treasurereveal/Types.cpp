/*
 * Registers the classes of the treasure reveal, from the stages to the skin asset, in a single
 * Types::Add call. The includes bring in their definitions, so a class that joins the list needs
 * its header here too.
 */
#include "app/treasurereveal/RevealStages.h"
#include "app/treasurereveal/SplineExplosionController.h"
#include "app/treasurereveal/TreasureChest.h"
#include "app/treasurereveal/TreasureRevealController.h"
#include "app/treasurereveal/TreasureSkinner.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle::TreasureReveal {

TYPES {
  Types::Add<IntroStateController, WaitingForInputStateController, LockBreakingStateController,
             ChestExplodingStateController, ChestZoomingStateController, SplineExplosionController,
             TreasureChest, TreasureAnimator, TreasureSkinner, TreasureSkinning, TreasureRevealController,
             TreasureRevealSceneController>();
}

}  // namespace VornaletBundle::TreasureReveal
