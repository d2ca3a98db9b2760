#include "engine/core/Type.h"
#include "modules/Wildmere/motion/DovideTween.h"
#include "modules/Wildmere/motion/RandomAnimation.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<DovideTween, RandomAnimation>(); }

}  // namespace Wildmere
