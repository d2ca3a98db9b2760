#include "engine/core/Type.h"
#include "modules/Rollmira/room/BackgroundDoor.h"
#include "modules/Rollmira/room/EveningLight.h"
#include "modules/Rollmira/room/Friend.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/room/Wind.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Friend>("Rollmira.Friend");
  Types::Add<Daruma>("Rollmira.Daruma");
  Types::Add<BackgroundDoor>("Rollmira.BackgroundDoor");
  Types::Add<MagicBackgroundWall>("Rollmira.MagicBackgroundWall");
  Types::Add<Goldfish>("Rollmira.Goldfish");
  Types::Add<WindTrail>("Rollmira.WindTrail");
  Types::Add<SinRotateObject>("Rollmira.SinRotateObject");
  Types::Add<EveningLight>("Rollmira.EveningLight");
  Types::Add<Clock>("Rollmira.Clock");
  Types::Add<RadioGUI>("Rollmira.RadioGUI");
}

}  // namespace Rollmira
