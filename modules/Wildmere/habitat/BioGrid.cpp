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
  const float step = NatureController::Instance()->Size / static_cast<float>(SphereCount - 1),
              radius = step / 2;
  auto add = [&](int column, int row, float shift, bool animalSphere) {
    const Vector2 at(static_cast<float>(column) * step + shift, static_cast<float>(row) * step + shift);
    bioSpheres.push_back(std::make_unique<BioSphere>(at, radius, MaxFoodPerSphere, animalSphere));
    activeList.push_back(bioSpheres.back().get());
  };
  const int last = SphereCount - 1;
  for (int row = 0; row <= last; ++row)
    for (int column = 0; column <= last; ++column)
      add(column, row, 0, row > 0 && column > 0 && row < last && column < last);
  for (int row = 0; row < last; ++row)
    for (int column = 0; column < last; ++column) add(column, row, radius, true);
  for (const Ref<AnimalPopulation>& population : AnimalPopulations)
    Populations.push_back(std::make_unique<AnimalPopulationInstance>(population));
  evaluateTimer = evaluateInterval;
  CallAfter(0.2f, [this] {
    for (const auto& cell : bioSpheres) cell->Evaluate(Populations, SubFoilageHabitats);
  });
}

void BioGrid::OnFrame() {
  evaluateTimer += Time::DeltaTime();
  if (evaluateTimer < evaluateInterval) return;
  evaluateTimer = 0;
  if (activeList.empty()) std::swap(activeList, inactiveList);
  const auto drawn = activeList.begin() + Random::Range(0, static_cast<int>(activeList.size()));
  (*drawn)->Evaluate(Populations, SubFoilageHabitats);
  inactiveList.push_back(*drawn);
  activeList.erase(drawn);
}

void BioGrid::SpawnAnimals(const Vector3& mapPos, const Ref<AnimalPopulation>& animalPopulation) {
  const auto found = std::ranges::find(Populations, animalPopulation,
                                       [](const auto& population) { return population->MasterPopulation; });
  if (found == Populations.end()) return;
  ++(*found)->TreeCount;
  for (const auto& cell : bioSpheres)
    if (cell->HitTest(OnMap(mapPos))) cell->SpawnAnimals(**found, mapPos);
}

}  // namespace Wildmere
