/*
 * Registers the button and its two companion components; their base CustomUIElement is not listed.
 */
#include "engine/core/Type.h"
#include "framework/app/buttons/UIButton.h"

using engine::Types;

namespace VornaletApp {

TYPES { Types::Add<UIButton, UIManager, ReplacementReference>(); }

}  // namespace VornaletApp
