#include "engine/core/Type.h"
#include "modules/Wildmere/plants/SubFoilageController.h"
#include "modules/Wildmere/plants/TreeController.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<TreeBrush>("Wildmere.TreeBrush");
  Types::Add<TreeController>("Wildmere.TreeController");
  Types::Add<SubFoilageObject>("Wildmere.SubFoilageObject");
  Types::Add<SubFoilageHabitat>("Wildmere.SubFoilageHabitat");
  Types::Add<SubFoilageController>("Wildmere.SubFoilageController");
}

}  // namespace Wildmere
