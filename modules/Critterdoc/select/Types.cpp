/*
 * Adds the six components for choosing an animal to the engine's types, each under a name given as
 * text.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/select/CharacterSelect_Camera.h"
#include "modules/Critterdoc/select/CharacterSelect_Character.h"
#include "modules/Critterdoc/select/RoomNight.h"
#include "modules/Critterdoc/select/RoomParts.h"

using engine::Types;

namespace Critterdoc {

// The texts join namespace and class with a dot. They don't follow when a class is renamed, so
// both must be changed together to stay alike.
TYPES {
  Types::Add<CharacterSelect_Camera>("Critterdoc.CharacterSelect_Camera");
  Types::Add<CharacterSelect_Character>("Critterdoc.CharacterSelect_Character");
  Types::Add<RoomNight>("Critterdoc.RoomNight");
  Types::Add<CharacterSelect_RoomParallax>("Critterdoc.CharacterSelect_RoomParallax");
  Types::Add<CharacterSelect_Scene>("Critterdoc.CharacterSelect_Scene");
  Types::Add<animationOffset>("Critterdoc.animationOffset");
}

}  // namespace Critterdoc
