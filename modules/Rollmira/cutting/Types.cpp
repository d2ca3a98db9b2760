/*
 * Registers SlicingTool with the engine's Types in a TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/cutting/SlicingTool.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<SlicingTool>(); }

}  // namespace Rollmira
