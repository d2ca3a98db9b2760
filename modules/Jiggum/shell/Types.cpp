/*
 * Hands five types to the engine's Types in one call, inside a single TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/shell/GameState.h"
#include "modules/Jiggum/shell/Jellies.h"
#include "modules/Jiggum/shell/Loading.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<Loader, LoadingAnimation, LoadingController, Jellies, ActivationCountLimiter>(); }

}  // namespace Jiggum
