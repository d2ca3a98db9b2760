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
  Types::Add<CraneCharacter>("Gizmoro.CraneCharacter");
  Types::Add<JumpMan>("Gizmoro.JumpMan");
  Types::Add<StretchMan>("Gizmoro.StretchMan");
  Types::Add<BlockCharacter2>("Gizmoro.BlockCharacter2");
  Types::Add<BlockManLegacy>("Gizmoro.BlockManLegacy");
  Types::Add<BallCharacter>("Gizmoro.BallCharacter");
  Types::Add<PaintCharacter>("Gizmoro.PaintCharacter");
  Types::Add<StompCharacter>("Gizmoro.StompCharacter");
}

}  // namespace Gizmoro
