/*
 * Registers the room's classes and RadioGUI with the engine's types under text names that repeat
 * namespace and class, so renaming a class leaves its string here unchanged.
 */
#include "engine/core/Type.h"
#include "modules/RollmiraFlat/room/Radio.h"
#include "modules/RollmiraFlat/room/Room.h"

using engine::Types;

namespace RollmiraFlat {

TYPES {
  Types::Add<BackgroundDoor>("RollmiraFlat.BackgroundDoor");
  Types::Add<MagicBackgroundWall>("RollmiraFlat.MagicBackgroundWall");
  Types::Add<SinRotateObject>("RollmiraFlat.SinRotateObject");
  Types::Add<Clock>("RollmiraFlat.Clock");
  Types::Add<Daruma>("RollmiraFlat.Daruma");
  Types::Add<WindTrail>("RollmiraFlat.WindTrail");
  Types::Add<RadioGUI>("RollmiraFlat.RadioGUI");
}

}  // namespace RollmiraFlat
