#include "engine/core/Type.h"
#include "modules/Drivlo/creatures/Bird.h"
#include "modules/Drivlo/creatures/Critters.h"
#include "modules/Drivlo/creatures/Dog.h"
#include "modules/Drivlo/creatures/Robot.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVLookAtScript>("Drivlo.QVLookAtScript");
  Types::Add<QVLookAtRamp>("Drivlo.QVLookAtRamp");
  Types::Add<Feet>("Drivlo.Feet");
  Types::Add<Agent>("Drivlo.Agent");
  Types::Add<ConstantForce>("Drivlo.ConstantForce");
  Types::Add<QVNewDog>("Drivlo.QVNewDog");
  Types::Add<QVDog>("Drivlo.QVDog");
  Types::Add<QVBird>("Drivlo.QVBird");
  Types::Add<QVAvoider>("Drivlo.QVAvoider");
  Types::Add<QVStalker>("Drivlo.QVStalker");
  Types::Add<QVBirdAnimEvents>("Drivlo.QVBirdAnimEvents");
  Types::Add<QVRobotAnimEvents>("Drivlo.QVRobotAnimEvents");
  Types::Add<QVRobot>("Drivlo.QVRobot");
}

}  // namespace Drivlo
