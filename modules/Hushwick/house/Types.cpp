#include "engine/core/Type.h"
#include "modules/Hushwick/house/BedContainer.h"
#include "modules/Hushwick/house/BowlContainer.h"
#include "modules/Hushwick/house/ButtonContainer.h"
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

TYPES {
  Types::Add<DoorContainer>("Hushwick.DoorContainer");
  Types::Add<DepthObjectContainer>("Hushwick.DepthObjectContainer");
  Types::Add<RunOutOfDoorAnimatorContainer>("Hushwick.RunOutOfDoorAnimatorContainer");
  Types::Add<LureContainer>("Hushwick.LureContainer");
  Types::Add<BedContainer>("Hushwick.BedContainer");
  Types::Add<SnakeContainer>("Hushwick.SnakeContainer");
  Types::Add<SpiderContainer>("Hushwick.SpiderContainer");
  Types::Add<BowlContainer>("Hushwick.BowlContainer");
  Types::Add<ClockBehaviour>("Hushwick.ClockBehaviour");
  Types::Add<LightningContainer>("Hushwick.LightningContainer");
  Types::Add<ClimbingVictimContainer>("Hushwick.ClimbingVictimContainer");
  Types::Add<CUpdatePolyColliderFromAnimation>("Hushwick.CUpdatePolyColliderFromAnimation");
  Types::Add<StartButtonContainer>("Hushwick.StartButtonContainer");
  Types::Add<ResetButtonContainer>("Hushwick.ResetButtonContainer");
  Types::Add<RestartHolderContainer>("Hushwick.RestartHolderContainer");
  Types::Add<RoofHatchContainer>("Hushwick.RoofHatchContainer");
  Types::Add<TutorialLampContainer>("Hushwick.TutorialLampContainer");
  Types::Add<InstructionAnimatorContainer>("Hushwick.InstructionAnimatorContainer");
}

}  // namespace Hushwick
