/*
 * Registers the owned food and the random animation component with engine::Types.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/spare/QuarryFoodGameObject.h"
#include "modules/Wildmere/spare/RandomAnimation.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<QuarryFoodGameObject, RandomAnimation>(); }

}  // namespace Wildmere
