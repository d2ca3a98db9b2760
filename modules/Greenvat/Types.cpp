/*
 * Adds the toy's entry and its scene controller to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/Toy.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<ContentInfo, MainSceneController>(); }

}  // namespace Greenvat
