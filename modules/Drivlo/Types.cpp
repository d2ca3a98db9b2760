/*
 * Adds ContentInfo, the scene controller and the two start components to the engine's Types.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/Toy.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<ContentInfo, VornaSceneController, PortingSceneTransition, QVIntro>(); }

}  // namespace Drivlo
