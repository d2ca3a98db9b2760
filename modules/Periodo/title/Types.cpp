#include "engine/core/Type.h"
#include "modules/Periodo/title/ScreenFade.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<ForParents>("Periodo.ForParents");
  Types::Add<PlayButton>("Periodo.PlayButton");
  Types::Add<ScreenFade>("Periodo.ScreenFade");
  Types::Add<TitleCamera>("Periodo.TitleCamera");
  Types::Add<TitleEyeController>("Periodo.TitleEyeController");
}

}  // namespace Periodo
