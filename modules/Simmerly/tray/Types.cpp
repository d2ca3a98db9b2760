#include "engine/core/Type.h"
#include "modules/Simmerly/tray/TrayController.h"
#include "modules/Simmerly/tray/TrayItem.h"
#include "modules/Simmerly/tray/TrayShadow.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<TrayController>("Simmerly.TrayController");
  Types::Add<TraySpot>("Simmerly.TraySpot");
  Types::Add<TrayFood>("Simmerly.TrayFood");
  Types::Add<TrayItem>("Simmerly.TrayItem");
  Types::Add<TrayShadow>("Simmerly.TrayShadow");
}

}  // namespace Simmerly
