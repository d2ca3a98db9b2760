/*
 * Adds the players of sounds, voices, music and room tone to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/sound/AudioManager.h"
#include "modules/Periodo/sound/BlobVoice.h"
#include "modules/Periodo/sound/Music.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<AudioManager, BlobVoice, ContinuousMusicPlayer, RoomAmbience>(); }

}  // namespace Periodo
