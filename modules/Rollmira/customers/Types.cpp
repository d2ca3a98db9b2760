/*
 * Registers the customers' behaviours, their audio pack and both taste assets with the engine's
 * type system, in a single call.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/customers/CharacterFace.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/customers/Peeker.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Peeker, CharacterAudioPack, Character, CharacterFace, CharacterPutPlateOnPile, CharacterPath,
             CharacterPosition, CharacterManager, PathManager, CharacterTastePreference,
             CharacterTastePreferencePlaceholder>();
}

}  // namespace Rollmira
