/*
 * Adds the developers' panel and the saving and loading components to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/developer/AnimationMaker.h"
#include "modules/Facelet/developer/SavedDoll.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<AnimationMaker, SaveCharacter, LoadCharacter>(); }

}  // namespace Facelet
