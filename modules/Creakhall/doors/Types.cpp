/*
 * Adds the door behaviours and the elevator needle to the engine's type registry, without explicit
 * names.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/doors/ElevatorIndicator.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<Door, SlidingDoor, ElevatorDoor, LevelLoadDoorOnOpen, DoorSqueaking, DoorSign,
             MaskValueConnection, ElevatorIndicator>();
}

}  // namespace Creakhall
