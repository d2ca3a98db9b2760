#include "engine/core/Type.h"
#include "modules/Jiggum/photo/PhotoCapture.h"
#include "modules/Jiggum/photo/PhotoPlacement.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<PhotoCaptureController>("Jiggum.PhotoCaptureController");
  Types::Add<PhotoPlacementController>("Jiggum.PhotoPlacementController");
  Types::Add<NativeImagePicker>("Jiggum.NativeImagePicker");
  Types::Add<SearchVisualiser>("Jiggum.SearchVisualiser");
}

}  // namespace Jiggum
