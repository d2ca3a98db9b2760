#include "engine/core/Type.h"
#include "modules/Drivlo/music/MusicPlayer.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<MusicPlayer8bars>("Drivlo.MusicPlayer8bars"); }

}  // namespace Drivlo
