/*
 * Adds InputManager to the engine's types from a TYPES block, handing over the class alone without
 * a name.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/doll/RotationManager3D.h"
#include "modules/Facelet/game/UserInteraction.h"
#include "modules/Facelet/paint/Loose.h"
#include "modules/Facelet/touch/InputManager.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<InputManager>(); }

}  // namespace Facelet
