#include "engine/core/Type.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/effects/Fish.h"
#include "modules/Gizmoro/effects/Followers.h"
#include "modules/Gizmoro/effects/PaintManShot.h"
#include "modules/Gizmoro/effects/PaintSplatter.h"
#include "modules/Gizmoro/effects/SingleBlock.h"
#include "modules/Gizmoro/effects/TextureGrid.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<CraneBlock, BlockExplosion, PaintManShot, PaintSplatter, SingleBlock, SingleBlockShatter,
             TextureGrid, CharacterShadowFollow, WaterPlaneSelection, Fish, SelectionCircle, SpiderLegShadows,
             StretchManIndicator>();
}

}  // namespace Gizmoro
