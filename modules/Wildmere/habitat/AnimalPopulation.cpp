/*
 * Keeps count of the animals of one kind: which cells suit them, who is here, and whether one more
 * may come. Cells are added and removed as their ground and trees change, and the animals are told
 * of it. Work done for the animals raises TreeCount, CanSpawn weighs it against the master's
 * numbers, and OnSpawn starts both the count and the delay again.
 */
#include "modules/Wildmere/habitat/AnimalPopulation.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/animals/AnimalObjectInstance.h"
#include "modules/Wildmere/habitat/BioSphere.h"

using namespace engine;

namespace Wildmere {

void HabitatSO::Fields(FieldVisitor& f) {
  f("WaterPercent", WaterPercent), f("MidPercent", MidPercent), f("MountainPercent", MountainPercent),
      f("BirchPercent", BirchPercent);
  f("PinePercent", PinePercent), f("SprucePercent", SprucePercent), f("AlderPercent", AlderPercent),
      f("OakPercent", OakPercent);
  f("TreePercent", TreePercent), f("EmptyPercent", EmptyPercent), f("GeneralTreeDensity", GeneralTreeDensity);
}

void AnimalPopulation::Fields(FieldVisitor& f) {
  HabitatSO::Fields(f);
  f("Name", Name), f("Animals", Animals), f("MaxPopulation", MaxPopulation),
      f("MaxSelfPopulationDensity", MaxSelfPopulationDensity);
  f("MaxPopulationDensity", MaxPopulationDensity), f("MinimumSpawnDelay", MinimumSpawnDelay),
      f("TreeDelayBase", TreeDelayBase);
  f("TreeDelayMultiplier", TreeDelayMultiplier), f("CanBePolar", CanBePolar), f("UsesVariant", UsesVariant),
      f("VariantChance", VariantChance);
}

bool AnimalPopulationInstance::Lists(const BioSphere& cell) const {
  return std::ranges::find(AvailableBioSpheres, &cell) != AvailableBioSpheres.end();
}

void AnimalPopulationInstance::AddBioSphere(BioSphere& cell) {
  // Duplicates are not looked for here; the caller has to ask Lists first.
  AvailableBioSpheres.push_back(&cell);
  for (AnimalObjectInstance* animal : Animals) animal->OnBioSphereAdded(cell);
}
void AnimalPopulationInstance::RemoveBioSphere(BioSphere& cell) {
  // The cell leaves the list before the animals hear of it, so one that then looks for the closest
  // cell can't be given this one again.
  std::erase(AvailableBioSpheres, &cell);
  for (AnimalObjectInstance* animal : Animals) animal->OnBioSphereRemoved(cell);
}

bool AnimalPopulationInstance::CanSpawn() const {
  const AnimalPopulation& master = *MasterPopulation;
  const int count = static_cast<int>(Animals.size());
  // The more animals there are, the more work the next one takes. With base 1, multiplier 1 and 3
  // animals the limit is 4, so TreeCount must reach 5.
  if (TreeCount <= master.TreeDelayBase + count * master.TreeDelayMultiplier) return false;
  return Time::Now() - lastSpawnTime_ > master.MinimumSpawnDelay && count < master.MaxPopulation;
}
void AnimalPopulationInstance::OnSpawn() {
  lastSpawnTime_ = Time::Now();
  TreeCount = 0;
}

BioSphere* AnimalPopulationInstance::FindClosestBioAvalibleBioSphere(Vector2 pos) const {
  BioSphere* closest = nullptr;
  // Squared lengths are compared, so this start value leaves out cells about 316 units away or
  // more. Null means that none was nearer.
  float least = 99999;
  for (BioSphere* cell : AvailableBioSpheres)
    if (const float away = (cell->Position - pos).SqrLength(); away < least) {
      least = away;
      closest = cell;
    }
  return closest;
}

}  // namespace Wildmere
