#pragma once
// What a place must offer, and the animals that come for it.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace Wildmere {

class AnimalGameObject;
class BioSphere;

// The least shares that a place must have, from 0 to 1.
class HabitatSO : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float WaterPercent = 0, MidPercent = 0, MountainPercent = 0;
  float BirchPercent = 0, PinePercent = 0, SprucePercent = 0, AlderPercent = 0,
        OakPercent = 0;  // under their crowns
  float TreePercent = 0,
        EmptyPercent = 0;  // under birches, pines and spruces together, and under none of them
  engine::Vector2 GeneralTreeDensity{0, 100};  // neighbours of one tree at least, where there must be trees
};

class AnimalPopulation final : public HabitatSO {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::string Name;
  std::vector<engine::Ref<AnimalGameObject>> Animals;            // templates
  int MaxPopulation = 10;                                        // on the whole map
  int MaxSelfPopulationDensity = 10, MaxPopulationDensity = 10;  // in one place: of this kind, and of all
  float MinimumSpawnDelay = 1;
  // How often the child must have worked for them before the next one comes: more than base + animals *
  // multiplier.
  int TreeDelayBase = 1, TreeDelayMultiplier = 1;
  bool CanBePolar = false;  // in the mountains
  float VariantChance = 0;
};

// The animals of one kind that are here, and where they may live.
class AnimalPopulationInstance {
 public:
  explicit AnimalPopulationInstance(const engine::Ref<AnimalPopulation>& master) : MasterPopulation(master) {}
  const engine::Ref<AnimalPopulation> MasterPopulation;
  std::vector<AnimalGameObject*> Animals;
  int TreeCount = 0;           // times that somebody worked for them since the last one came
  double LastFavTime = -9999;  // when one had its favourite food

  bool Lists(const BioSphere& cell) const;
  void AddBioSphere(BioSphere& cell);
  void RemoveBioSphere(BioSphere& cell);
  bool CanSpawn() const;
  void OnSpawn();
  BioSphere* FindClosestBioAvalibleBioSphere(engine::Vector2 at) const;

 private:
  void SendHome(AnimalGameObject& animal, BioSphere* home) const;
  std::vector<BioSphere*> availableBioSpheres_;
  double lastSpawnTime_ = -9999;
};

}  // namespace Wildmere
