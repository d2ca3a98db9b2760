/*
 * Adds the music player and both sound players to the type list.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/music/SoundPlayers.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<MusicPlayer8bars, PlayScheduled, QVSimpleSoundPlayer>(); }

}  // namespace Drivlo
