/*
 * Adds FacePieces, FaceStampPaint and Loose to the engine's type registry.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/paint/FaceStampPaint.h"
#include "modules/Facelet/paint/Loose.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<FacePieces, FaceStampPaint, Loose>(); }

}  // namespace Facelet
