/*
 * Makes the title stage's three components known to the engine's type registry.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/title/Menu.h"
#include "modules/Drivlo/title/MenuButton.h"
#include "modules/Drivlo/title/MenuDriver.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<QVMenu, QVMenuButton, QVMenuDriver>(); }

}  // namespace Drivlo
