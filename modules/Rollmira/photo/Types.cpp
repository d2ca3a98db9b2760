/*
 * Registers the components for photos with the engine's type list.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/photo/PhotoCaptureController.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<PhotoCamera, DynamicPhotoCamera, BackdropImage, PhotoCaptureController, PhotoButton>(); }

}  // namespace Rollmira
