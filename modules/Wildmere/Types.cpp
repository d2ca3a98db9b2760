/*
 * Registers the toy's info, game controller and loader with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/Toy.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<ContentInfo, GameController, LoaderController>(); }

}  // namespace Wildmere
