/*
 * Registers the tray's manager, plate and trash can with the engine, each under a name that
 * carries the module's prefix.
 */
#include "engine/core/Type.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"
#include "modules/RollmiraFlat/tray/TrayPlate.h"
#include "modules/RollmiraFlat/tray/TrayTrashCan.h"

using engine::Types;

namespace RollmiraFlat {

TYPES {
  Types::Add<TrayManager>("RollmiraFlat.TrayManager");
  Types::Add<TrayPlate>("RollmiraFlat.TrayPlate");
  Types::Add<TrayTrashCan>("RollmiraFlat.TrayTrashCan");
}

}  // namespace RollmiraFlat
