/*
 * Adds the component that holds an item's configuration to the type list.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/saves/WorldSaveContainer.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<QVItemConfigHolder>(); }

}  // namespace Drivlo
