/*
 * Puts the components that belong to the player and the rails on the engine's type list in a
 * single block.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/player/Rail.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<Character, CharacterCamera, MovementControllerRail, SplineValuesToCharacter, Rail,
             RailCameraPoint, RailConnectionPoint, RailManager>();
}

}  // namespace Creakhall
