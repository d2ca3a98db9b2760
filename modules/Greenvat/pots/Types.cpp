#include "engine/core/Type.h"
#include "modules/Greenvat/pots/Pot.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<PottedPlantBlueprint>("Greenvat.PottedPlantBlueprint");
  Types::Add<PottedPlantSegmentAnimations>("Greenvat.PottedPlantSegmentAnimations");
  Types::Add<PottedPlant>("Greenvat.PottedPlant");
  Types::Add<Pot>("Greenvat.Pot");
  Types::Add<PottedPlantMeter>("Greenvat.PottedPlantMeter");
}

}  // namespace Greenvat
