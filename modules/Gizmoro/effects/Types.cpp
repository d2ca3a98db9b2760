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
  Types::Add<CraneBlock>("Gizmoro.CraneBlock");
  Types::Add<BlockExplosion>("Gizmoro.BlockExplosion");
  Types::Add<PaintManShot>("Gizmoro.PaintManShot");
  Types::Add<PaintSplatter>("Gizmoro.PaintSplatter");
  Types::Add<SingleBlock>("Gizmoro.SingleBlock");
  Types::Add<SingleBlockShatter>("Gizmoro.SingleBlockShatter");
  Types::Add<TextureGrid>("Gizmoro.TextureGrid");
  Types::Add<CharacterShadowFollow>("Gizmoro.CharacterShadowFollow");
  Types::Add<WaterPlaneSelection>("Gizmoro.WaterPlaneSelection");
  Types::Add<Fish>("Gizmoro.Fish");
  Types::Add<SelectionCircle>("Gizmoro.SelectionCircle");
  Types::Add<SpiderLegShadows>("Gizmoro.SpiderLegShadows");
  Types::Add<StretchManIndicator>("Gizmoro.StretchManIndicator");
}

}  // namespace Gizmoro
