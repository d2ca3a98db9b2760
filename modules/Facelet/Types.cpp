/*
 * Adds the module's scene and content types to the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/Toy.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<ContentInfo, IntroScene, IntroSceneActivator, MainSceneController, MoviePlayer>(); }

}  // namespace Facelet
