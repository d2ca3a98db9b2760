#include "engine/core/Type.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/effects/Fish.h"
#include "modules/Gizmoro/effects/PaintManShot.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<CraneBlock>("Gizmoro.CraneBlock");
  Types::Add<BlockExplosion>("Gizmoro.BlockExplosion");
  Types::Add<PaintManShot>("Gizmoro.PaintManShot");
  Types::Add<Fish>("Gizmoro.Fish");
}

}  // namespace Gizmoro
