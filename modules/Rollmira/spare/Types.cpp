// Complete, but nothing in the restaurant has a place for it yet.
#include "modules/Rollmira/spare/Ambience.h"
#include "modules/Rollmira/spare/FollowCamera.h"
#include "modules/Rollmira/spare/FoodBoxManager.h"
#include "modules/Rollmira/spare/FoodShaperHose.h"
#include "modules/Rollmira/spare/MessyParticles.h"
#include "modules/Rollmira/spare/PolygonColliderOptimizer.h"
#include "modules/Rollmira/spare/RenderingManager.h"
#include "modules/Rollmira/spare/SelectStationToolGUI.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<FoodBoxManager, FoodShaperHose, PolygonColliderOptimizer, SelectStationToolGUI, RotateObjects,
             SinUpdateMaterialFloat, FollowCamera, MessyParticles, MessyParticleManager, RenderingManager>();
}

}  // namespace Rollmira
