#include "engine/core/Type.h"
#include "modules/Rollmira/Managers.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<SlicingTool>("Rollmira.SlicingTool"); }

}  // namespace Rollmira
