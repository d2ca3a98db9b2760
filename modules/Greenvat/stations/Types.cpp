#include "engine/core/Type.h"
#include "modules/Greenvat/stations/growlight/GrowLightController.h"
#include "modules/Greenvat/stations/growlight/LampPowerLever.h"
#include "modules/Greenvat/stations/nutrition/NutritionController.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<GrowLightController>("Greenvat.GrowLightController");
  Types::Add<GrowLightLamp>("Greenvat.GrowLightLamp");
  Types::Add<LampPowerLever>("Greenvat.LampPowerLever");
  Types::Add<NutritionController>("Greenvat.NutritionController");
  Types::Add<ShakeableContainer>("Greenvat.ShakeableContainer");
}

}  // namespace Greenvat
