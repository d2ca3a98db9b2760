/*
 * Registers the types from Toy.h with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/Toy.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<ApplicationConfig, ContentInfo, IntroController>(); }

}  // namespace Periodo
