/*
 * Registers the two sound hubs of this folder with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/sounds/CharacterAudioHub.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<SceneAudioHub, CharacterAudioHub>(); }

}  // namespace Greenvat
