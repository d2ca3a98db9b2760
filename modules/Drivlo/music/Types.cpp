#include "engine/core/Type.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/music/SoundPlayers.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<MusicPlayer8bars>("Drivlo.MusicPlayer8bars");
  Types::Add<PlayScheduled>("Drivlo.PlayScheduled");
  Types::Add<QVSimpleSoundPlayer>("Drivlo.QVSimpleSoundPlayer");
}

}  // namespace Drivlo
