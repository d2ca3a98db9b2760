#include "engine/core/Type.h"
#include "modules/Periodo/visit/BackButton.h"
#include "modules/Periodo/visit/SceneSwitch.h"
#include "modules/Periodo/visit/Visit.h"
#include "toolkit/visit/ToyInfo.h"

using engine::Types;

namespace Periodo {

class ContentInfo : public Toolkit::ToyInfo {};

TYPES {
  Types::Add<ApplicationConfig>("Periodo.ApplicationConfig");
  Types::Add<BackButton>("Periodo.BackButton");
  Types::Add<BufferBackground>("Periodo.BufferBackground");
  Types::Add<ContentInfo>("Periodo.ContentInfo");
  Types::Add<IntroController>("Periodo.IntroController");
  Types::Add<SceneSwitch>("Periodo.SceneSwitch");
}

}  // namespace Periodo
