#include "engine/core/Type.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/doors/ElevatorIndicator.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<Door>("Creakhall.Door");
  Types::Add<SlidingDoor>("Creakhall.SlidingDoor");
  Types::Add<ElevatorDoor>("Creakhall.ElevatorDoor");
  Types::Add<LevelLoadDoorOnOpen>("Creakhall.LevelLoadDoorOnOpen");
  Types::Add<DoorSqueaking>("Creakhall.DoorSqueaking");
  Types::Add<DoorSign>("Creakhall.DoorSign");
  Types::Add<MaskValueConnection>("Creakhall.MaskValueConnection");
  Types::Add<ElevatorIndicator>("Creakhall.ElevatorIndicator");
}

}  // namespace Creakhall
