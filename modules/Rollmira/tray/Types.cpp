#include "engine/core/Type.h"
#include "modules/Rollmira/tray/Condiment.h"
#include "modules/Rollmira/tray/ThrowIntoTrayButton.h"
#include "modules/Rollmira/tray/TrayManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Condiment>("Rollmira.Condiment");
  Types::Add<CondimentCollisionDetection>("Rollmira.CondimentCollisionDetection");
  Types::Add<TrayFood>("Rollmira.TrayFood");
  Types::Add<TrayManager>("Rollmira.TrayManager");
  Types::Add<ThrowIntoTrayButton>("Rollmira.ThrowIntoTrayButton");
  Types::Add<TrayPlate>("Rollmira.TrayPlate");
  Types::Add<TemporalTrayPlate>("Rollmira.TemporalTrayPlate");
  Types::Add<TrayTrashCan>("Rollmira.TrayTrashCan");
}

}  // namespace Rollmira
