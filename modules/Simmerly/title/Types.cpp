/*
 * Adds four classes to the engine's Types in one templated call.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/title/StartMenuTest.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<CharacterSelectButton, StartMenuTest, MenuButton, Loading>(); }

}  // namespace Simmerly
