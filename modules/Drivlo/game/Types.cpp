/*
 * Registers the game's own components, from the settings to the small scene behaviours, with the
 * engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/SceneComponents.h"
#include "modules/Drivlo/game/SystemSettings.h"

using engine::Types;

namespace Drivlo {

// Classes that are not components, such as QVUtilities and SceneNameDic, have no place in this
// list.
TYPES {
  Types::Add<QVGameSettings, QVPreloadObjects, QVSystemSettings, UISynchronizer, ButtonRotator,
             AlwaysFaceForward, AnimLoop, AutoKillParticle>();
}

}  // namespace Drivlo
