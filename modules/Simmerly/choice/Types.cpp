/*
 * Adds the five classes listed below to the engine's Types in one call.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/choice/FadeQuad.h"
#include "modules/Simmerly/choice/StartMenuTest.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<FadeQuad, CharacterSelectButton, StartMenuTest, MenuButton, Loading>(); }

}  // namespace Simmerly
