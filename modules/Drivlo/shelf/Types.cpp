/*
 * Registers the shelf setup, slot and alignment components with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/shelf/Shelf.h"

using engine::Types;

namespace Drivlo {

TYPES { Types::Add<QVShelfSetup, QVShelfItem, QVAlignable>(); }

}  // namespace Drivlo
