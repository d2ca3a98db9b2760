#include "engine/core/Type.h"
#include "toolkit/pictures/flipbooks/SpriteAnimsHelper.h"
#include "toolkit/pictures/flipbooks/puppet/PuppetBook.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<SpriteAnimsHelper>("Toolkit.SpriteAnimsHelper");
  Types::Add<PlaySoundAnimEvent>("Toolkit.PlaySoundAnimEvent");
  Types::Add<AtlasAssetData>("Toolkit.AtlasAssetData");
  Types::Add<PictureFrames>("Toolkit.PictureFrames");
  Types::Add<FlipBookFrames>("Toolkit.FlipBookFrames");
  Types::Add<Puppet>("Toolkit.Puppet");
  Types::Add<PuppetMotion>("Toolkit.PuppetMotion");
  Types::Add<PuppetAnimation>("Toolkit.PuppetAnimation");
}

}  // namespace Toolkit
