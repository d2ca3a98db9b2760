/*
 * Registers the house's container types with the engine in a single call. A further type needs
 * both its header among the includes and its name in the list.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/house/BedContainer.h"
#include "modules/Hushwick/house/BowlContainer.h"
#include "modules/Hushwick/house/ClimbingVictimContainer.h"
#include "modules/Hushwick/house/ClockBehaviour.h"
#include "modules/Hushwick/house/DepthObjectContainer.h"
#include "modules/Hushwick/house/DoorContainer.h"
#include "modules/Hushwick/house/LightningContainer.h"
#include "modules/Hushwick/house/LureContainer.h"
#include "modules/Hushwick/house/RunOutOfDoorAnimatorContainer.h"
#include "modules/Hushwick/house/SnakeContainer.h"
#include "modules/Hushwick/house/SpiderContainer.h"
#include "modules/Hushwick/house/Tutorial.h"

using engine::Types;

namespace Hushwick {

// The last three names come from Tutorial.h alone, so the names and the includes don't match one
// to one.
TYPES {
  Types::Add<DoorContainer, DepthObjectContainer, RunOutOfDoorAnimatorContainer, LureContainer, BedContainer,
             SnakeContainer, SpiderContainer, BowlContainer, ClockBehaviour, LightningContainer,
             ClimbingVictimContainer, CUpdatePolyColliderFromAnimation, RoofHatchContainer,
             TutorialLampContainer, InstructionAnimatorContainer>();
}

}  // namespace Hushwick
