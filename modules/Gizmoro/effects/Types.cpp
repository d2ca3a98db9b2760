#include "engine/core/Type.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/effects/Fish.h"
#include "modules/Gizmoro/effects/Followers.h"
#include "modules/Gizmoro/effects/PaintManShot.h"
#include "modules/Gizmoro/effects/PaintSplatter.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<CraneBlock>("Gizmoro.CraneBlock");
  Types::Add<BlockExplosion>("Gizmoro.BlockExplosion");
  Types::Add<PaintManShot>("Gizmoro.PaintManShot");
  Types::Add<PaintSplatter>("Gizmoro.PaintSplatter");
  Types::Add<Fish>("Gizmoro.Fish");
  Types::Add<SelectionCircle>("Gizmoro.SelectionCircle");
  Types::Add<SpiderLegShadows>("Gizmoro.SpiderLegShadows");
  Types::Add<StretchManIndicator>("Gizmoro.StretchManIndicator");
}

}  // namespace Gizmoro
