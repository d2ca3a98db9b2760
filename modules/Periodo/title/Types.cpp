/*
 * Registers the five components of the title with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/title/ScreenFade.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<ForParents, PlayButton, ScreenFade, TitleCamera, TitleEyeController>(); }

}  // namespace Periodo
