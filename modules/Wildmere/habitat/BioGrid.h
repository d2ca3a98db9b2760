#pragma once
// Covers the land with cells that overlap, and has one after the other judge what may live there.
#include "modules/Wildmere/habitat/BioSphere.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class BioGrid final : public Toolkit::SingleBehaviour<BioGrid> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  // The child did something that this population likes.
  void SpawnAnimals(const engine::Vector3& mapPos, const engine::Ref<AnimalPopulation>& animalPopulation);
  BioSphere::Populations Populations;

 private:
  int SphereCount = 10, MaxFoodPerSphere = 2;
  std::vector<engine::Ref<AnimalPopulation>> AnimalPopulations;
  BioSphere::Habitats SubFoilageHabitats;
  float evaluateInterval = 0.01f, evaluateTimer_ = 0;
  std::vector<std::unique_ptr<BioSphere>> bioSpheres_;
  std::vector<BioSphere*> activeList_, inactiveList_;  // still to evaluate in this sweep; done
};

}  // namespace Wildmere
