#include "engine/core/Type.h"
#include "modules/Greenvat/gui/GUIController.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<GUIController>("Greenvat.GUIController"); }

}  // namespace Greenvat
