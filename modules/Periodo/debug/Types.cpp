/*
 * Registers the photo booth's concrete components; PhotoPaper is abstract and stays out.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/debug/PhotoBooth.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<Atlas, FrameCapture, HigResPicture, PhotoBooth, PoseRandomizer>(); }

}  // namespace Periodo
