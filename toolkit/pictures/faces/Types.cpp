/*
 * Adds FaceSheet to the engine's types.
 */
#include "engine/core/Type.h"
#include "toolkit/pictures/faces/FaceSheet.h"

namespace Pictures {

TYPES { engine::Types::Add<FaceSheet>(); }

}  // namespace Pictures
