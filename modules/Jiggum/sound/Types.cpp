/*
 * Adds both sound hubs and the MusicManager to the engine's types in one call.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/sound/JelliesAudioHubGame.h"
#include "modules/Jiggum/sound/MusicManager.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<JelliesAudioHubGame, JelliesAudioHubWorldSelect, MusicManager>(); }

}  // namespace Jiggum
