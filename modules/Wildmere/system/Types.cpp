#include "engine/core/Type.h"
#include "modules/Wildmere/system/LoaderController.h"

using engine::Types;

namespace Wildmere {

TYPES { Types::Add<LoaderController>("Wildmere.LoaderController"); }

}  // namespace Wildmere
