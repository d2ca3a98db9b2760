/*
 * Adds both sound hubs and this MusicManager to the engine's types in one call.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"
#include "modules/Jiggum/sounds/MusicManager.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<JelliesAudioHubGame, JelliesAudioHubWorldSelect, MusicManager>(); }

}  // namespace Jiggum
