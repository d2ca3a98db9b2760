#include "engine/core/Type.h"
#include "modules/Periodo/visit/BackButton.h"
#include "modules/Periodo/visit/SceneSwitch.h"
#include "modules/Periodo/visit/Visit.h"
#include "toolkit/visit/ToyInfo.h"

using engine::Types;

namespace Periodo {

class ContentInfo : public Toolkit::ToyInfo {};

TYPES {
  Types::Add<ApplicationConfig, BackButton, BufferBackground, ContentInfo, IntroController, SceneSwitch>();
}

}  // namespace Periodo
