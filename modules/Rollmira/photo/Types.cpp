#include "engine/core/Type.h"
#include "modules/Rollmira/photo/PhotoCaptureController.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<PhotoCamera>("Rollmira.PhotoCamera");
  Types::Add<DynamicPhotoCamera>("Rollmira.DynamicPhotoCamera");
  Types::Add<BackdropImage>("Rollmira.BackdropImage");
  Types::Add<PhotoCaptureController>("Rollmira.PhotoCaptureController");
  Types::Add<PhotoButton>("Rollmira.PhotoButton");
}

}  // namespace Rollmira
