/*
 * Holds what habitats ask for and moves the animals of one kind when their cells change. Each
 * animal has one Home, a cell or null. A new cell takes in those without a home; a lost cell sends
 * its animals to the closest one left, and if there is none they go into the DIE state. Spawning
 * depends on the work done, the time since the last spawn and the number of animals.
 */
#include "modules/Wildmere/habitat/Habitat.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/habitat/BioGrid.h"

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
  // The fields of the habitat are visited first, then those of the animals.
  HabitatSO::Fields(f);
  f("Name", Name), f("Animals", Animals), f("MaxPopulation", MaxPopulation),
      f("MaxSelfPopulationDensity", MaxSelfPopulationDensity);
  f("MaxPopulationDensity", MaxPopulationDensity), f("MinimumSpawnDelay", MinimumSpawnDelay),
      f("TreeDelayBase", TreeDelayBase);
  f("TreeDelayMultiplier", TreeDelayMultiplier), f("CanBePolar", CanBePolar),
      f("VariantChance", VariantChance);
}

bool AnimalPopulationInstance::Lists(const BioSphere& cell) const {
  return std::find(availableBioSpheres_.begin(), availableBioSpheres_.end(), &cell) !=
         availableBioSpheres_.end();
}

void AnimalPopulationInstance::AddBioSphere(BioSphere& cell) {
  availableBioSpheres_.push_back(&cell);
  for (AnimalGameObject* animal : Animals)
    if (!animal->Home) SendHome(*animal, &cell);
}

void AnimalPopulationInstance::RemoveBioSphere(BioSphere& cell) {
  // The erase must come first, or the search below could choose the lost cell again, as it may
  // well be the closest.
  std::erase(availableBioSpheres_, &cell);
  for (AnimalGameObject* animal : Animals)
    if (animal->Home == &cell)
      SendHome(*animal, FindClosestBioAvalibleBioSphere(OnMap(animal->Owner().Position())));
}

// Without one it leaves the map.
void AnimalPopulationInstance::SendHome(AnimalGameObject& animal, BioSphere* home) const {
  // Home is set before the behaviour is told, and also when it is null, so a later AddBioSphere
  // can still take in an animal that is in the list.
  animal.Home = home;
  if (home)
    animal.Behaviour().EmigrateTo(home->Position, home->Radius * 0.5f);
  else
    animal.Behaviour().SwitchState(AnimationState::DIE);
}

bool AnimalPopulationInstance::CanSpawn() const {
  const AnimalPopulation& master = *MasterPopulation;
  const int count = static_cast<int>(Animals.size());
  // With base 2, multiplier 3 and 4 animals the limit is 14, so the fifteenth piece of work is the
  // first that is enough. The delay and the limit for the map must allow it too.
  return TreeCount > master.TreeDelayBase + count * master.TreeDelayMultiplier &&
         Time::Now() - lastSpawnTime_ > master.MinimumSpawnDelay && count < master.MaxPopulation;
}
void AnimalPopulationInstance::OnSpawn() {
  lastSpawnTime_ = Time::Now();
  TreeCount = 0;
}

BioSphere* AnimalPopulationInstance::FindClosestBioAvalibleBioSphere(Vector2 at) const {
  BioSphere* closest = nullptr;
  // Any distance is less than infinity, so null comes back only if no cell is listed. Of two
  // equally close cells, the one listed first wins.
  float least = std::numeric_limits<float>::infinity();
  for (BioSphere* cell : availableBioSpheres_)
    if (float away = Distance(cell->Position, at); away < least) {
      least = away;
      closest = cell;
    }
  return closest;
}

}  // namespace Wildmere
