#include "engine/core/Type.h"
#include "framework/pictures/photos/PhotoCamera.h"
#include "framework/pictures/photos/PhotoFlash.h"

using engine::Types;

namespace MirelPhoto {

TYPES { Types::Add<PhotoCamera, PhotoFlash>(); }

}  // namespace MirelPhoto
