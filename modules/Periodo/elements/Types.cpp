/*
 * Makes the element description, the list of elements and the body's mesh known to the engine's
 * types.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/elements/BlobDescription.h"
#include "modules/Periodo/elements/ElementList.h"
#include "modules/Periodo/elements/ShapeMesh.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<BlobDescription, ElementList, ShapeMesh>(); }

}  // namespace Periodo
