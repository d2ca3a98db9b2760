/*
 * Registers the music player and both sound players with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/sounds/MusicPlayer.h"
#include "modules/Drivlo/sounds/SoundPlayers.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<MusicPlayer8bars, PlayScheduled, QVSimpleSoundPlayer>(); }

}  // namespace Drivlo
