/*
 * Registers the buttons and their helpers with the engine's type registry under "Critterdoc."
 * names. The strings are independent of the class names, so renaming a class doesn't change what
 * it is looked up by.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/buttons/GUI_Buttons.h"
#include "modules/Critterdoc/buttons/GUI_Element.h"
#include "modules/Critterdoc/buttons/Notch.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<GUI_BasicObject>("Critterdoc.GUI_BasicObject");
  Types::Add<GUI_Button_Home>("Critterdoc.GUI_Button_Home");
  Types::Add<GUI_Button_Back>("Critterdoc.GUI_Button_Back");
  Types::Add<GUI_Button_Play>("Critterdoc.GUI_Button_Play");
  Types::Add<GUI_Button_Reset>("Critterdoc.GUI_Button_Reset");
  Types::Add<GUI_Notch_Movable>("Critterdoc.GUI_Notch_Movable");
  Types::Add<UIDisabler>("Critterdoc.UIDisabler");
}

}  // namespace Critterdoc
