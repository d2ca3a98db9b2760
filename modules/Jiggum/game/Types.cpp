/*
 * Registers the component classes of the headers below with the engine's type list in one go.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/game/GameState.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/game/Loading.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<Loader, LoadingAnimation, LoadingController, Jellies, ActivationCountLimiter>(); }

}  // namespace Jiggum
