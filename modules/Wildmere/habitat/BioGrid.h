#pragma once
// Judges, place by place, what may live where: the map is covered with cells that overlap. Each frame one of
// them looks at its ground and its trees; then undergrowth and wild food grow there or wither, and animals
// learn where they may live.
#include <array>
#include <memory>

#include "modules/Wildmere/habitat/Habitat.h"
#include "modules/Wildmere/plants/SubFoilage.h"
#include "modules/Wildmere/plants/TreeController.h"

namespace Wildmere {

class BioSphere {
 public:
  using Vector2 = engine::Vector2;
  BioSphere(Vector2 position, float radius, bool takesAnimals)
      : Position(position), Radius(radius), takesAnimals_(takesAnimals) {}
  const Vector2 Position;
  const float Radius;

  using Populations = std::vector<std::unique_ptr<AnimalPopulationInstance>>;
  using Habitats = std::vector<engine::Ref<SubFoilageHabitat>>;
  void Evaluate(const Populations& populations, const Habitats& habitats, int maxFood);
  bool Fits(const HabitatSO& habitat) const;  // as it was measured last
  bool HitTest(Vector2 at) const { return Distance(at, Position) < Radius; }
  // One animal, if there is room. It comes from where the child worked.
  bool SpawnAnimals(AnimalPopulationInstance& population, const engine::Vector3& from);

 private:
  void Measure();
  bool CheckTreeDencity(Vector2 range) const;
  bool HasRoomFor(const AnimalPopulationInstance& population) const;
  void GrowIn(const SubFoilageHabitat& habitat, int maxFood);
  void Place(const SubFoilageHabitat& habitat);
  bool GetFoilagePos(float reach, float radius, bool treeHugger, const SubFoilageHabitat& habitat,
                     Vector2& at) const;
  void ShowLife();
  const bool takesAnimals_;
  float water_ = 0, mid_ = 0, mountain_ = 0;
  std::array<float, 5> trees_{};  // share under the crowns of each species
  int groundVersion_ = -1, treeVersion_ = -1;
  std::vector<const SubFoilageHabitat*> active_;
  std::vector<engine::Ref<FoodGameObject>> foods_;
  double lastFood_ = -9999, lastRing_ = 0;
};

class BioGrid final : public Toolkit::SingleBehaviour<BioGrid> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  // The child did something that this population likes.
  void SpawnAnimals(const engine::Vector3& at, const engine::Ref<AnimalPopulation>& population);

 private:
  void Begin();
  void Evaluate(BioSphere& cell) { cell.Evaluate(populations_, m_SubFoilageHabitats, m_MaxFoodPerSphere); }
  int m_SphereCount = 10, m_MaxFoodPerSphere = 2, m_FirstAnimals = 3;
  std::vector<engine::Ref<AnimalPopulation>> m_AnimalPopulations;
  BioSphere::Habitats m_SubFoilageHabitats;
  BioSphere::Populations populations_;
  std::vector<std::unique_ptr<BioSphere>> bioSpheres_;
  std::vector<BioSphere*> activeList_;  // those that this sweep hasn't looked at yet
};

}  // namespace Wildmere
