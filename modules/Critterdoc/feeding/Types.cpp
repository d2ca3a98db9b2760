/*
 * Hands the components of the feeding scene to the engine's type list in one TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/feeding/Feed_Animal.h"
#include "modules/Critterdoc/feeding/Food.h"
#include "modules/Critterdoc/feeding/Food_oldstyle.h"

using engine::Types;

namespace Critterdoc {

TYPES { Types::Add<Feed_Animal, Feed_Scene, Food, Food_oldstyle, MouthScript>(); }

}  // namespace Critterdoc
