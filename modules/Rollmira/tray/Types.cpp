#include "engine/core/Type.h"
#include "modules/Rollmira/tray/TrayManager.h"
#include "modules/Rollmira/tray/TrayPlate.h"
#include "modules/Rollmira/tray/TrayTrashCan.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<TrayManager>("Rollmira.TrayManager");
  Types::Add<TrayPlate>("Rollmira.TrayPlate");
  Types::Add<TrayTrashCan>("Rollmira.TrayTrashCan");
}

}  // namespace Rollmira
