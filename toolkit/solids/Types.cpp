/*
 * Adds the four types of the solids to the type registry.
 */
#include "engine/core/Type.h"
#include "toolkit/solids/SolidRenderer.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<Solid, ColorSet, Painted, SolidRenderer>(); }

}  // namespace Toolkit
