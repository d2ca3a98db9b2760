#include "engine/core/Type.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/room/Room.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<BackgroundDoor>("Rollmira.BackgroundDoor");
  Types::Add<MagicBackgroundWall>("Rollmira.MagicBackgroundWall");
  Types::Add<SinRotateObject>("Rollmira.SinRotateObject");
  Types::Add<Clock>("Rollmira.Clock");
  Types::Add<Daruma>("Rollmira.Daruma");
  Types::Add<WindTrail>("Rollmira.WindTrail");
  Types::Add<RadioGUI>("Rollmira.RadioGUI");
}

}  // namespace Rollmira
