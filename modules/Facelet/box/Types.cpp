/*
 * Adds the box's two components to the engine's types in one TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/box/AnimateBox.h"
#include "modules/Facelet/box/ChangeBackgroundPattern.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/touch/InputManager.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<AnimateBox, ChangeBackgroundPattern>(); }

}  // namespace Facelet
