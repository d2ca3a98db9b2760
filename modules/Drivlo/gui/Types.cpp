#include "engine/core/Type.h"
#include "modules/Drivlo/gui/GuiController.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVGUIController>("Drivlo.QVGUIController");
  Types::Add<QVGUITappable>("Drivlo.QVGUITappable");
  Types::Add<QVGUIScrollable>("Drivlo.QVGUIScrollable");
  Types::Add<QVPopUp>("Drivlo.QVPopUp");
  Types::Add<QVPopDown>("Drivlo.QVPopDown");
}

}  // namespace Drivlo
