#include "engine/core/Type.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/GuiController.h"
#include "modules/Drivlo/editor/Shelf.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVEditor>("Drivlo.QVEditor");
  Types::Add<QVGUIController>("Drivlo.QVGUIController");
  Types::Add<QVShelfSetup>("Drivlo.QVShelfSetup");
  Types::Add<QVShelfItem>("Drivlo.QVShelfItem");
  Types::Add<QVDraggable>("Drivlo.QVDraggable");
}

}  // namespace Drivlo
