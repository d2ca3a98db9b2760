/*
 * Registers the game manager, the particle hub and both kinds of sound hub with the engine in one
 * block.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/shell/GameManager.h"
#include "modules/Greenvat/shell/ParticleSystemHub.h"
#include "modules/Greenvat/sounds/CharacterAudioHub.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<GameManager, ParticleSystemHub, SceneAudioHub, CharacterAudioHub>(); }

}  // namespace Greenvat
