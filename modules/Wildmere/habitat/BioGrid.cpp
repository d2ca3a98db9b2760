/*
 * Builds the cells at the start and then goes through them in sweeps. A sweep draws cells at
 * random from the active list and moves them to the inactive one; when the active list is empty,
 * the two are swapped. So the work is spread over many frames, and no cell comes twice in a sweep.
 * Both lists hold bare pointers to cells that bioSpheres_ owns.
 */
#include "modules/Wildmere/habitat/BioGrid.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void BioGrid::Fields(FieldVisitor& f) {
  f("SphereCount", SphereCount), f("MaxFoodPerSphere", MaxFoodPerSphere),
      f("evaluateInterval", evaluateInterval);
  f("AnimalPopulations", AnimalPopulations), f("SubFoilageHabitats", SubFoilageHabitats);
}

void BioGrid::OnStart() {
  // Ten cells in a row have nine gaps: with a Size of 90 the step is 10 and the radius 5.
  // SphereCount must be at least 2 for there to be a gap.
  const float step = NatureController::Instance()->Size / static_cast<float>(SphereCount - 1),
              radius = step / 2;
  auto add = [&](int column, int row, float shift, bool animalSphere) {
    const Vector2 at(static_cast<float>(column) * step + shift, static_cast<float>(row) * step + shift);
    bioSpheres_.push_back(std::make_unique<BioSphere>(at, radius, MaxFoodPerSphere, animalSphere));
    activeList_.push_back(bioSpheres_.back().get());
  };
  const int last = SphereCount - 1;
  // The cells on the outer edge get plants but take no animals.
  for (int row = 0; row <= last; ++row)
    for (int column = 0; column <= last; ++column)
      add(column, row, 0, row > 0 && column > 0 && row < last && column < last);
  // A second lattice sits in the middle of the first one's squares, and all its cells take
  // animals. With a SphereCount of 10 that makes 100 + 81 = 181 cells.
  for (int row = 0; row < last; ++row)
    for (int column = 0; column < last; ++column) add(column, row, radius, true);
  for (const Ref<AnimalPopulation>& population : AnimalPopulations)
    Populations.push_back(std::make_unique<AnimalPopulationInstance>(population));
  evaluateTimer_ = evaluateInterval;
  // One pass over all the cells, so that none has to wait until a sweep happens to draw it.
  CallAfter(0.2f, [this] {
    for (const auto& cell : bioSpheres_) cell->Evaluate(Populations, SubFoilageHabitats);
  });
}

void BioGrid::OnFrame() {
  evaluateTimer_ += Time::DeltaTime();
  if (evaluateTimer_ < evaluateInterval) return;
  evaluateTimer_ = 0;
  if (activeList_.empty()) std::swap(activeList_, inactiveList_);
  const auto drawn = activeList_.begin() + Random::Range(0, static_cast<int>(activeList_.size()));
  (*drawn)->Evaluate(Populations, SubFoilageHabitats);
  // The iterator must be read before the erase, which makes it invalid.
  inactiveList_.push_back(*drawn);
  activeList_.erase(drawn);
}

void BioGrid::SpawnAnimals(const Vector3& mapPos, const Ref<AnimalPopulation>& animalPopulation) {
  const auto found = std::ranges::find(Populations, animalPopulation,
                                       [](const auto& population) { return population->MasterPopulation; });
  if (found == Populations.end()) return;
  // This counts even if no cell can take an animal now, so the work adds up for a later one. Cells
  // overlap, so several may try below, and each asks CanSpawn anew.
  ++(*found)->TreeCount;
  for (const auto& cell : bioSpheres_)
    if (cell->HitTest(OnMap(mapPos))) cell->SpawnAnimals(**found, mapPos);
}

}  // namespace Wildmere
