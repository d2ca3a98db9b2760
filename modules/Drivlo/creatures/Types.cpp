/*
 * Registers the creatures' component types with the engine in one place, so that a new component
 * of this kind belongs in this list, too.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/creatures/Bird.h"
#include "modules/Drivlo/creatures/Critters.h"
#include "modules/Drivlo/creatures/Dog.h"
#include "modules/Drivlo/creatures/Robot.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVLookAtScript, QVLookAtRamp, Feet, Agent, ConstantForce, QVNewDog, QVDog, QVBird, QVAvoider,
             QVStalker, QVBirdAnimEvents, QVRobotAnimEvents, QVRobot>();
}

}  // namespace Drivlo
