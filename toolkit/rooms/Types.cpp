/*
 * Adds RoomView to the engine's types through the TYPES block.
 */
#include "engine/core/Type.h"
#include "toolkit/rooms/RoomView.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<RoomView>(); }

}  // namespace Toolkit
