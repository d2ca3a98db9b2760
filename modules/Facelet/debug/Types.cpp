/*
 * Adds the animation trial panel and the two saved-doll components to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/debug/AnimationMaker.h"
#include "modules/Facelet/debug/SavedDoll.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<AnimationMaker, SaveCharacter, LoadCharacter>(); }

}  // namespace Facelet
