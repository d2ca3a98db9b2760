/*
 * Registers the tree brush, the tree controller and the sub-foilage types with engine::Types.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/plants/SubFoilageController.h"
#include "modules/Wildmere/plants/TreeController.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<TreeBrush, TreeController, SubFoilageObject, SubFoilageHabitat, SubFoilageController>(); }

}  // namespace Wildmere
