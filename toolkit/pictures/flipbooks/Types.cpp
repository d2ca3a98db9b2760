/*
 * Makes the flip-book and puppet types known to the engine; the template's alias gets its name
 * spelled out.
 */
#include "engine/core/Type.h"
#include "toolkit/pictures/flipbooks/SpriteAnimsHelper.h"
#include "toolkit/pictures/flipbooks/puppet/PuppetBook.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<SpriteAnimsHelper, PlaySoundAnimEvent, AtlasAssetData, PictureFrames, FlipBookFrames, Puppet,
             PuppetMotion>();
  Types::Add<PuppetAnimation>("Toolkit.PuppetAnimation");
}

}  // namespace Toolkit
