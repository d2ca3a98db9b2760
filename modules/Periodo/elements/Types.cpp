#include "engine/core/Type.h"
#include "modules/Periodo/elements/BlobDescription.h"
#include "modules/Periodo/elements/ElementList.h"
#include "modules/Periodo/elements/EvolutionTracker.h"
#include "modules/Periodo/elements/ShapeMesh.h"

using engine::Types;

namespace Periodo {

TYPES { Types::Add<BlobDescription, ElementList, EvolutionTracker, ShapeMesh>(); }

}  // namespace Periodo
