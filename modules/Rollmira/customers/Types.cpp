#include "engine/core/Type.h"
#include "modules/Rollmira/customers/CharacterFace.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/customers/Peeker.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Peeker>("Rollmira.Peeker");
  Types::Add<CharacterAudioPack>("Rollmira.CharacterAudioPack");
  Types::Add<Character>("Rollmira.Character");
  Types::Add<CharacterFace>("Rollmira.CharacterFace");
  Types::Add<CharacterPutPlateOnPile>("Rollmira.CharacterPutPlateOnPile");
  Types::Add<CharacterPath>("Rollmira.CharacterPath");
  Types::Add<CharacterPosition>("Rollmira.CharacterPosition");
  Types::Add<CharacterManager>("Rollmira.CharacterManager");
  Types::Add<PathManager>("Rollmira.PathManager");
  Types::Add<CharacterTastePreference>("Rollmira.CharacterTastePreference");
}

}  // namespace Rollmira
