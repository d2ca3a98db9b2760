#pragma once
// All animals: who comes, who leaves, and who is heard.
#include "engine/core/Event.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class AnimalController final : public Toolkit::SingleBehaviour<AnimalController> {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  // None when there are enough, or when the place is taken.
  AnimalGameObject* SpawnAnimal(Vector2 at, const engine::Ref<AnimalGameObject>& kind,
                                AnimalPopulationInstance& population, BioSphere& home);
  void RemoveAnimal(AnimalGameObject& animal);
  const std::vector<AnimalGameObject*>& Animals() const { return animals_; }
  static std::vector<AnimalGameObject*> GetAnimalsInArea(Vector2 at, float radius) {
    return CollisionCircle::Owners<AnimalGameObject>(at, radius, CollisionMask::Animal);
  }
  static int GetCollsionFilter(bool flying) {
    return CollisionMask::Animal | (flying ? 0 : CollisionMask::TreeStem | CollisionMask::SolidSubFoilage);
  }
  engine::Event<AnimalCategory> OnAnimalSpawned;
  float HungerTime() const { return m_HungerTime; }

 private:
  void OnViewModeChanged();
  void ChooseSounding();
  int m_MaxGlobalAnimalPopulation = 35, m_MaxAmbientLoops = 5;
  float m_AnimalAmbientSoundRadius = 18, m_AmbientSoundPeriod = 2, m_HungerTime = 30;
  std::vector<AnimalGameObject*> animals_;
  std::vector<engine::Ref<AnimalGameObject>> sounding_;
  float ambientTimer_ = 0;
};

}  // namespace Wildmere
