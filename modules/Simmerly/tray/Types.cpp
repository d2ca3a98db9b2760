/*
 * Registers the tray's component types with the engine, passing no names of its own.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/tray/TrayController.h"
#include "modules/Simmerly/tray/TrayItem.h"
#include "modules/Simmerly/tray/TrayShadow.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<TrayController, TraySpot, TrayFood, TrayItem, TrayShadow>(); }

}  // namespace Simmerly
