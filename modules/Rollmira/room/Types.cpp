/*
 * Registers the room's component types with the engine in one call, for which it includes their
 * headers.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/room/BackgroundDoor.h"
#include "modules/Rollmira/room/EveningLight.h"
#include "modules/Rollmira/room/Friend.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/room/VeganModeFilter.h"
#include "modules/Rollmira/room/Wind.h"

using engine::Types;

namespace Rollmira {

// VeganModeFilter itself is abstract and can't be created, so only its two concrete filters are
// listed.
TYPES {
  Types::Add<Friend, Daruma, BackgroundDoor, MagicBackgroundWall, Goldfish, WindTrail, SinRotateObject,
             EveningLight, Clock, RadioGUI, VeganModeMeshFilter, VeganModeTransformFilter>();
}

}  // namespace Rollmira
