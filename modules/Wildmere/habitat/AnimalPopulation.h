#pragma once
// The animals of one kind: where they can live, how many there may be, and who is here.
#include <string>

#include "modules/Wildmere/habitat/HabitatSO.h"

namespace Wildmere {

class AnimalGameObject;
class AnimalObjectInstance;
class BioSphere;

class AnimalPopulation final : public HabitatSO {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const engine::Ref<AnimalGameObject>& GetRandomAnimal() const { return Any(Animals); }
  std::string Name;
  std::vector<engine::Ref<AnimalGameObject>> Animals;            // templates
  int MaxPopulation = 10;                                        // on the whole map
  int MaxSelfPopulationDensity = 10, MaxPopulationDensity = 10;  // in one cell: of this kind, and of all
  float MinimumSpawnDelay = 1;
  // How often the child must have worked for them before the next one comes: more than base + animals *
  // multiplier.
  int TreeDelayBase = 1, TreeDelayMultiplier = 1;
  bool CanBePolar = false;  // in the mountains
  bool UsesVariant = false;
  float VariantChance = 0;
};

class AnimalPopulationInstance {
 public:
  explicit AnimalPopulationInstance(const engine::Ref<AnimalPopulation>& master) : MasterPopulation(master) {}
  const engine::Ref<AnimalPopulation> MasterPopulation;
  std::vector<BioSphere*> AvailableBioSpheres;  // that fit now
  std::vector<AnimalObjectInstance*> Animals;
  int TreeCount = 0;           // times that somebody worked for them since the last one came
  double LastFavTime = -9999;  // when one had its favourite food

  bool Lists(const BioSphere& cell) const;
  void AddBioSphere(BioSphere& cell);
  void RemoveBioSphere(BioSphere& cell);
  bool CanSpawn() const;
  void OnSpawn();
  BioSphere* FindClosestBioAvalibleBioSphere(engine::Vector2 pos) const;

 private:
  double lastSpawnTime_ = -9999;
};

}  // namespace Wildmere
