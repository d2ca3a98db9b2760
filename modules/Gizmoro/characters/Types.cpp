/*
 * Hands the machines' classes to the engine's type registry in one block. The template call needs
 * each class declared, hence the includes, and BlockManLegacy also comes from one of them.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/characters/BallCharacter.h"
#include "modules/Gizmoro/characters/BlockCharacter2.h"
#include "modules/Gizmoro/characters/CraneCharacter.h"
#include "modules/Gizmoro/characters/JumpMan.h"
#include "modules/Gizmoro/characters/PaintCharacter.h"
#include "modules/Gizmoro/characters/StompCharacter.h"
#include "modules/Gizmoro/characters/StretchMan.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<CraneCharacter, JumpMan, StretchMan, BlockCharacter2, BlockManLegacy, BallCharacter,
             PaintCharacter, StompCharacter>();
}

}  // namespace Gizmoro
