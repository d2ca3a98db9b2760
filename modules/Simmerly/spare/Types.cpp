// Complete, but the kitchen has no place for them yet.
#include "engine/core/Type.h"
#include "modules/Simmerly/spare/FoodPointsDraw.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<FoodPointsDraw>(); }

}  // namespace Simmerly
