/*
 * Hands the module's four component types to the engine's type registry.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/Toy.h"

using engine::Types;

namespace Critterdoc {

TYPES { Types::Add<ContentInfo, IntroSceneController, Intro, MainSceneStarter>(); }

}  // namespace Critterdoc
