#include "engine/core/Type.h"
#include "framework/pictures/photos/PhotoCamera.h"
#include "framework/pictures/photos/PhotoFlash.h"

using engine::Types;

TYPES {
  Types::Add<MirelPhoto::PhotoCamera>("MirelPhoto.PhotoCamera");
  Types::Add<MirelPhoto::PhotoFlash>("MirelPhoto.PhotoFlash");
}
