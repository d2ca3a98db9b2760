/*
 * Registers the components of the title, its intro and the loader with the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/title/TitleController.h"
#include "modules/Greenvat/title/TitleEyeController.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<IntroController, TitleController, TitleEyeController, Logo, LogoInteractiveObject,
             LoaderController>();
}

}  // namespace Greenvat
