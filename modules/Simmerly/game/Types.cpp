/*
 * Registers the screen fade, the kept kitchen state and the two device tweaks with the engine's
 * Types.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/game/DeviceTweaks.h"
#include "modules/Simmerly/game/FadeQuad.h"
#include "modules/Simmerly/game/GameController.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<FadeQuad, GameController, QualitySet, LimitParticles>(); }

}  // namespace Simmerly
