#include "engine/core/Type.h"
#include "modules/Rollmira/customers/Character.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/customers/Face.h"
#include "modules/Rollmira/customers/Taste.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<CharacterTastePreference>("Rollmira.CharacterTastePreference");
  Types::Add<Face>("Rollmira.Face");
  Types::Add<Character>("Rollmira.Character");
  Types::Add<CharacterManager>("Rollmira.CharacterManager");
  Types::Add<Peeker>("Rollmira.Peeker");
}

}  // namespace Rollmira
