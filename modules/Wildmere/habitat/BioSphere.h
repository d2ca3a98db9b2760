#pragma once
// One cell of the land. It measures its ground and its trees; then undergrowth and wild food grow there or
// wither, and animals learn whether they may live there.
#include <array>
#include <memory>

#include "modules/Wildmere/habitat/AnimalPopulation.h"
#include "modules/Wildmere/plants/SubFoilageInstance.h"
#include "modules/Wildmere/plants/TreeObjectInstance.h"

namespace Wildmere {

class BioSphere {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  BioSphere(Vector2 position, float radius, int maxFood, bool animalSphere);
  const Vector2 Position;
  const float Radius;
  const int MaxFood;
  const bool AnimalSphere;  // takes animals

  using Populations = std::vector<std::unique_ptr<AnimalPopulationInstance>>;
  using Habitats = std::vector<engine::Ref<SubFoilageHabitat>>;
  void Evaluate(const Populations& animalPopulations, const Habitats& subFoilageHabitats);
  bool Evaluate(const HabitatSO& habitat);  // as it was measured last
  bool CheckTreeDencity(Vector2 minMax);    // one of its trees has so many neighbours
  bool EvaluatePopulation(const AnimalPopulationInstance& popInst);  // there is room for one more
  void SpawnAnimals(AnimalPopulationInstance& popInst, const Vector3& emitPos);
  bool HitTest(Vector2 p) const { return Distance(p, Position) < Radius; }
  // At most r from the middle, or at the foot of a tree; (0, 0): no place.
  Vector2 GetFoilagePos(float r, float radius, bool treeHugger, float scale, const SubFoilageHabitat& hab);
  void RemoveFood(FoodGameObject& food);

 private:
  // What a question to the land found there, until the evaluation is over.
  template <class T>
  struct Register {
    std::vector<T*> found;
    bool isFresh = false;
    const std::vector<T*>& Get(const BioSphere& cell, int mask);
  };
  void MeasureGround();
  void MeasureTrees();
  void Grow(const SubFoilageHabitat& habitat);
  void GrowFood(const SubFoilageHabitat& habitat);
  void PlaceObject(const SubFoilageHabitat& habitat, const engine::Ref<SubFoilageObject>& object);
  void PlacePlates(const SubFoilageHabitat& habitat);
  void Wither(const SubFoilageHabitat& habitat);
  void ShowWaterRings();
  void ShowParticles() const;

  float waterP_ = 0, midP_ = 0, mountainP_ = 0;
  std::array<float, 5> treeShares_{};  // under the crowns of each species
  float treeP_ = 0, emptyP_ = 1;
  Register<TreeObjectInstance> treeRegister_;
  Register<AnimalObjectInstance> animalRegister_;
  int lastGroundVersion_ = -1, lastObjectVersion_ = 0;
  std::vector<const SubFoilageHabitat*> activeSubFoilageHabitats_;
  std::vector<std::weak_ptr<SubFoilageInstance>> subFoilageInstances_;
  std::vector<engine::Ref<FoodGameObject>> foodObjects_;
  double lastFoodSpawn_ = 0, lastWaterRing_ = 0;
};

}  // namespace Wildmere
