#include "engine/core/Type.h"
#include "modules/Drivlo/Toy.h"
#include "modules/Drivlo/settings/GameSettings.h"
#include "modules/Drivlo/settings/SystemSettings.h"
#include "modules/Drivlo/utils/SceneComponents.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<ContentInfo, VornaSceneController, PortingSceneTransition, QVIntro, QVGameSettings,
             QVPreloadObjects, QVSystemSettings, UISynchronizer, ButtonRotator, AlwaysFaceForward, AnimLoop,
             AutoKillParticle>();
}

}  // namespace Drivlo
