/*
 * Enters six types, the application configuration and the intro controller among them, into the
 * engine's type registry.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/visit/BackButton.h"
#include "modules/Periodo/visit/SceneSwitch.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<ApplicationConfig, BackButton, BufferBackground, ContentInfo, IntroController, SceneSwitch>();
}

}  // namespace Periodo
