/*
 * Hands the component classes of the effects to the engine's type registry in one call. A class
 * has to be declared before it can be listed, hence the includes.
 */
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
  Types::Add<CraneBlock, BlockExplosion, PaintManShot, PaintSplatter, BlobShadow, CharacterShadowFollow, Fish,
             SelectionCircle, SpiderLegShadows, StretchManIndicator>();
}

}  // namespace Gizmoro
