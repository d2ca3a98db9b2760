/*
 * Registers PhotoCamera with the engine's types.
 */
#include "engine/core/Type.h"
#include "framework/pictures/photos/PhotoCamera.h"

using engine::Types;

namespace MirelPhoto {

TYPES { Types::Add<PhotoCamera>(); }

}  // namespace MirelPhoto
