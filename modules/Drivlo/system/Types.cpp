/*
 * Adds the components for scenes, settings and small effects to the engine's types in one call, so
 * this list has to name each class to be registered here.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/system/Entry.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "modules/Drivlo/system/SceneComponents.h"
#include "modules/Drivlo/system/SystemSettings.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<ContentInfo, VornaSceneController, PortingSceneTransition, QVIntro, QVGameSettings,
             QVPreloadObjects, QVSystemSettings, UISynchronizer, ButtonRotator, AlwaysFaceForward, AnimLoop,
             AutoKillParticle>();
}

}  // namespace Drivlo
