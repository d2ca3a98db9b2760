#include "engine/core/Type.h"
#include "modules/Drivlo/creatures/Bird.h"
#include "modules/Drivlo/creatures/Critters.h"
#include "modules/Drivlo/creatures/Dog.h"
#include "modules/Drivlo/creatures/Robot.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVLookAtScript>("Drivlo.QVLookAtScript");
  Types::Add<QVNewDog>("Drivlo.QVNewDog");
  Types::Add<QVDog>("Drivlo.QVDog");
  Types::Add<QVBird>("Drivlo.QVBird");
  Types::Add<QVAvoider>("Drivlo.QVAvoider");
  Types::Add<QVStalker>("Drivlo.QVStalker");
  Types::Add<QVRobot>("Drivlo.QVRobot");
}

}  // namespace Drivlo
