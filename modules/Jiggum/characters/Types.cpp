/*
 * Registers the view, the receiver of clip calls and CharacterAnimationSet with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/characters/JCharacterView.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<JCharacterView, CharacterAnimationEvents, CharacterAnimationSet>(); }

}  // namespace Jiggum
