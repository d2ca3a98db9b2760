/*
 * Registers GUIController and OnTapReturn with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/gui/GUIController.h"
#include "modules/Greenvat/gui/OnTapReturn.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<GUIController, OnTapReturn>(); }

}  // namespace Greenvat
