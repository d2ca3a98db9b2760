#include "engine/core/Type.h"
#include "toolkit/food/FoodMesh.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<FoodMesh>("Toolkit.FoodMesh"); }

}  // namespace Toolkit
