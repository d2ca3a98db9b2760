/*
 * Registers the blueprint type for character animation curves with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/figure/CharacterAnimationCurvesBlueprint.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<CharacterAnimationCurvesBlueprint>(); }

}  // namespace Greenvat
