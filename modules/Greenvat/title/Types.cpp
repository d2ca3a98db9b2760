#include "engine/core/Type.h"
#include "modules/Greenvat/title/TitleController.h"
#include "modules/Greenvat/title/TitleEyeController.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<TitleController>("Greenvat.TitleController");
  Types::Add<TitleEyeController>("Greenvat.TitleEyeController");
  Types::Add<Logo>("Greenvat.Logo");
  Types::Add<LogoInteractiveObject>("Greenvat.LogoInteractiveObject");
  Types::Add<LoaderController>("Greenvat.LoaderController");
}

}  // namespace Greenvat
