/*
 * Registers the customer types with the engine, each under a fixed text name; renaming a class
 * leaves its name here as it was, because it is a plain string.
 */
#include "engine/core/Type.h"
#include "modules/RollmiraFlat/customers/Character.h"
#include "modules/RollmiraFlat/customers/CharacterManager.h"
#include "modules/RollmiraFlat/customers/Face.h"
#include "modules/RollmiraFlat/customers/Taste.h"

using engine::Types;

namespace RollmiraFlat {

TYPES {
  Types::Add<CharacterTastePreference>("RollmiraFlat.CharacterTastePreference");
  Types::Add<Face>("RollmiraFlat.Face");
  Types::Add<Character>("RollmiraFlat.Character");
  Types::Add<CharacterManager>("RollmiraFlat.CharacterManager");
  Types::Add<Peeker>("RollmiraFlat.Peeker");
}

}  // namespace RollmiraFlat
