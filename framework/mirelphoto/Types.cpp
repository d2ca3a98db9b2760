/*
 * Registers the photo camera and its flash with the engine's type registry under their dotted
 * names.
 */
#include "engine/core/Type.h"
#include "framework/mirelphoto/PhotoCamera.h"
#include "framework/mirelphoto/PhotoFlash.h"

using engine::Types;

TYPES {
  Types::Add<MirelPhoto::PhotoCamera>("MirelPhoto.PhotoCamera");
  Types::Add<MirelPhoto::PhotoFlash>("MirelPhoto.PhotoFlash");
}
