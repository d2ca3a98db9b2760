/*
 * Adds NeatGrid and SetRenderQuque to the engine's types in one call.
 */
#include "engine/core/Type.h"
#include "toolkit/utils/spare/NeatGrid.h"
#include "toolkit/utils/spare/SetRenderQuque.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<NeatGrid, SetRenderQuque>(); }

}  // namespace Toolkit
