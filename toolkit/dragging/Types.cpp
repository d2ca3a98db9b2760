/*
 * Adds the 2D and 3D touch controllers to the engine's types.
 */
#include "engine/core/Type.h"
#include "toolkit/dragging/ObjectDragger.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<TouchController2D, TouchController3D>(); }

}  // namespace Toolkit
