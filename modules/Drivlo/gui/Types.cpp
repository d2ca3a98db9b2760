/*
 * Adds this folder's five GUI types to the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/gui/GuiController.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<QVGUIController, QVGUITappable, QVGUIScrollable, QVPopUp, QVPopDown>(); }

}  // namespace Drivlo
