/*
 * Binds the fields of three content assets to their names and answers two lookups in them: the
 * squash curve for a feel of food, and the colour for a station. The curve lookup builds a name
 * and asks the food table, while the colour lookup walks a list and has a fallback.
 */
#include "modules/Rollmira/game/Hubs.h"

#include <algorithm>

using namespace engine;

namespace Rollmira {

void AnimationCurveHub::Fields(FieldVisitor& f) {
  f("general", general), f("accessories", accessories), f("tools", tools), f("tray", tray), f("food", food);
  f("condiments", condiments), f("conveyorBelt", conveyorBelt), f("character", character),
      f("camera", camera);
  f("shapeMachine", shapeMachine), f("plating", plating), f("rollTool", rollTool), f("fryingPan", fryingPan);
  f("depthFakePhysics", depthFakePhysics), f("fridgeStation", fridgeStation), f("plateStack", plateStack);
  f("shadows", shadows), f("radio", radio), f("heat", heat), f("gui", gui);
  f("characterAudio", characterAudio);
}

// The feel is the end of the curve's name: "Soft" asks for "impactReactionScaleCurveSoft". A new
// feel therefore needs a curve of that name in the food table.
const Toolkit::Vector3AnimationCurve& AnimationCurveHub::GetFeelCurves(std::string_view feel) const {
  return (*food)["impactReactionScaleCurve" + std::string(feel)];
}

void TransitionsHub::Fields(FieldVisitor& f) {
  f("toRestaurantFromTitleColor", toRestaurantFromTitleColor);
  f("toTitlefromRestaurantColor", toTitlefromRestaurantColor);
  f("defaultColor", defaultColor), f("stationColors", stationColors);
}

// With two entries for a station the first one counts; a station without an entry gets
// defaultColor.
Color TransitionsHub::GetStationColor(StationType type) const {
  auto found = std::find_if(stationColors.begin(), stationColors.end(),
                            [type](const StationColor& one) { return one.station == type; });
  return found == stationColors.end() ? defaultColor : found->color;
}

void StationLimitsHub::Fields(FieldVisitor& f) {
  f("maxTrayFoodCount", maxTrayFoodCount), f("maxVisibleFoodsPerPlate", maxVisibleFoodsPerPlate);
  f("fullScreenAreaCoverage", fullScreenAreaCoverage), f("minFoodArea", minFoodArea);
  f("minFoodMeshArea", minFoodMeshArea), f("minFoodColliderSqrArea", minFoodColliderSqrArea);
  f("maxCutsPerFood", maxCutsPerFood), f("stationLimits", stationLimits);
}

}  // namespace Rollmira
