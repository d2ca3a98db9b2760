/*
 * Registers the module's buttons, plain placed objects, notch mover and UI disabler with the
 * engine; GUI_Element itself is not in the list.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/gui/GUI_Buttons.h"
#include "modules/Critterdoc/gui/GUI_Element.h"
#include "modules/Critterdoc/gui/Notch.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<GUI_BasicObject, GUI_Button_Home, GUI_Button_Back, GUI_Button_Play, GUI_Button_Reset,
             GUI_Notch_Movable, UIDisabler>();
}

}  // namespace Critterdoc
