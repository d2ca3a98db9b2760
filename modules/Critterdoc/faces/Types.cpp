/*
 * Hands Moods, SpriteAnimsHelper and PoseFrames to the engine's type list in one TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/faces/Moods.h"
#include "modules/Critterdoc/faces/PoseFrames.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"

using engine::Types;

namespace Critterdoc {

TYPES { Types::Add<Moods, SpriteAnimsHelper, PoseFrames>(); }

}  // namespace Critterdoc
