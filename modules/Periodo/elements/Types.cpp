#include "engine/core/Type.h"
#include "modules/Periodo/elements/BlobDescription.h"
#include "modules/Periodo/elements/ElementList.h"
#include "modules/Periodo/elements/EvolutionTracker.h"
#include "modules/Periodo/elements/ShapeMesh.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<BlobDescription>("Periodo.BlobDescription");
  Types::Add<ElementList>("Periodo.ElementList");
  Types::Add<EvolutionTracker>("Periodo.EvolutionTracker");
  Types::Add<ShapeMesh>("Periodo.ShapeMesh");
}

}  // namespace Periodo
