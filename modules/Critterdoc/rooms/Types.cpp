/*
 * Adds the five components of the waiting rooms to the engine's types; a further one needs its
 * place in the list.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/rooms/CharacterSelect_Character.h"
#include "modules/Critterdoc/rooms/RoomNight.h"
#include "modules/Critterdoc/rooms/RoomParts.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<CharacterSelect_Character, RoomNight, CharacterSelect_RoomParallax, CharacterSelect_Scene,
             animationOffset>();
}

}  // namespace Critterdoc
