/*
 * Adds the tray's component classes, from condiments and foods to the plates and the trash can, to
 * the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/tray/Condiment.h"
#include "modules/Rollmira/tray/ThrowIntoTrayButton.h"
#include "modules/Rollmira/tray/TrayManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Condiment, CondimentCollisionDetection, TrayFood, TrayManager, ThrowIntoTrayButton, TrayPlate,
             TemporalTrayPlate, TrayTrashCan>();
}

}  // namespace Rollmira
