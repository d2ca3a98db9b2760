#include "engine/core/Type.h"
#include "modules/Drivlo/menu/Menu.h"
#include "modules/Drivlo/menu/MenuButton.h"
#include "modules/Drivlo/menu/MenuDriver.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVMenu>("Drivlo.QVMenu");
  Types::Add<QVMenuButton>("Drivlo.QVMenuButton");
  Types::Add<QVMenuDriver>("Drivlo.QVMenuDriver");
}

}  // namespace Drivlo
