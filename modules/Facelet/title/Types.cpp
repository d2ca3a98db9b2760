/*
 * Adds the title scene's five components to the engine's type registry in a single call.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/title/MenuScene.h"
#include "modules/Facelet/title/StartMenuDolls.h"

using engine::Types;

namespace Facelet {

TYPES {
  Types::Add<AnimateCharacterStartMenu, CameraMovement, LoadCharacter_StartMenu, PrefabDelayedActivator,
             MenuScene>();
}

}  // namespace Facelet
