/*
 * Adds the menu, its buttons and its drivers to the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/menu/Menu.h"
#include "modules/Drivlo/menu/MenuButton.h"
#include "modules/Drivlo/menu/MenuDriver.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<QVMenu, QVMenuButton, QVMenuDriver>(); }

}  // namespace Drivlo
