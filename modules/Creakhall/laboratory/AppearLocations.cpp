/*
 * Chooses a place for the monster to turn up. The room's entry is looked up first, then one of its
 * places is taken, either the first that leaves the panel clear or one drawn by weight. The result
 * points into the stored list, so it holds only while that list is unchanged.
 */
#include "modules/Creakhall/laboratory/AppearLocations.h"

#include <numeric>

#include "engine/core/Random.h"

using namespace engine;

namespace Creakhall {

void AppearLocations::AppearLocation::Fields(FieldVisitor& f) {
  // computedPosition is left out, as it is worked out and not set up.
  f("transform", transform), f("referencePart", referencePart), f("appearLocation", appearLocation);
  f("doNotSelectIfMonsterCoversMixpanel", doNotSelectIfMonsterCoversMixpanel);
  f("appearCurve", appearCurve), f("disappearCurve", disappearCurve), f("movementAxis", movementAxis);
  f("scale", scale), f("appearProbability", appearProbability);
}

AppearLocations::AppearLocation* AppearLocations::GetAppearLocation(LaboratoryLocation location,
                                                                    bool onlyNonMixpanelCoveringLocations) {
  const auto found = std::ranges::find(appearLocations, location, &RoomAppearLocations::location);
  return found == appearLocations.end() ? nullptr : found->GetLocation(onlyNonMixpanelCoveringLocations);
}

AppearLocations::AppearLocation* AppearLocations::RoomAppearLocations::GetLocation(
    bool onlyNonMixpanelCoveringLocations) {
  if (appearLocations.empty()) return nullptr;
  const auto clear =
      std::ranges::find(appearLocations, false, &AppearLocation::doNotSelectIfMonsterCoversMixpanel);
  // No draw here: the first clear place is taken. If there is none, the wish is dropped and the
  // draw below decides.
  if (onlyNonMixpanelCoveringLocations && clear != appearLocations.end()) return &*clear;
  // With weights 1, 2, 1 and a random 0.5, left starts at 2, falls to 1, then to -1, so the second
  // is taken. A weight of 0 is never hit here.
  float left = Random::Value() * std::accumulate(appearLocations.begin(), appearLocations.end(), 0.0f,
                                                 [](float sum, const AppearLocation& one) {
                                                   return sum + one.appearProbability;
                                                 });
  for (AppearLocation& one : appearLocations)
    if ((left -= one.appearProbability) < 0) return &one;
  // Reached when all weights are 0, as left then never falls below 0; weights are ignored here.
  return &appearLocations[static_cast<size_t>(Random::Range(0, static_cast<int>(appearLocations.size())))];
}

}  // namespace Creakhall
