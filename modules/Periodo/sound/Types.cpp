#include "engine/core/Type.h"
#include "modules/Periodo/sound/AudioManager.h"
#include "modules/Periodo/sound/BlobVoice.h"
#include "modules/Periodo/sound/Music.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<AudioManager>("Periodo.AudioManager");
  Types::Add<BlobVoice>("Periodo.BlobVoice");
  Types::Add<ContinuousMusicPlayer>("Periodo.ContinuousMusicPlayer");
  Types::Add<RoomAmbience>("Periodo.RoomAmbience");
}

}  // namespace Periodo
