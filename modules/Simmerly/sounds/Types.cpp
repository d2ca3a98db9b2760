/*
 * Adds the music player and both sound hubs to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/sounds/MusicPlayer.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<MusicPlayer, SelectionAudioHub, GameAudioHub>(); }

}  // namespace Simmerly
