/*
 * Registers the toy's info, scene controller and intro in one call.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/Toy.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<ContentInfo, MainSceneController, IntroController>(); }

}  // namespace Simmerly
