/*
 * Makes FoodMesh and its FoodRenderer known to the engine's Types.
 */
#include "engine/core/Type.h"
#include "toolkit/food/FoodRenderer.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<FoodMesh, FoodRenderer>(); }

}  // namespace Toolkit
