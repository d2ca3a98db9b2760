/*
 * Adds the photo controllers, the image picker and the search display to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/photo/PhotoCapture.h"
#include "modules/Jiggum/photo/PhotoPlacement.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<PhotoCaptureController, PhotoPlacementController, NativeImagePicker, SearchVisualiser>(); }

}  // namespace Jiggum
