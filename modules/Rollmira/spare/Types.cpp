#include "modules/Rollmira/spare/SelectStationToolGUI.h"
// Complete, but nothing in the restaurant has a place for it yet.
#include "modules/Rollmira/spare/FoodBoxManager.h"
#include "modules/Rollmira/spare/FoodShaperHose.h"
#include "modules/Rollmira/spare/PolygonColliderOptimizer.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<FoodBoxManager, FoodShaperHose, PolygonColliderOptimizer, SelectStationToolGUI>(); }

}  // namespace Rollmira
