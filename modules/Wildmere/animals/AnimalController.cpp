#include "modules/Wildmere/animals/AnimalController.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void AnimalController::Fields(FieldVisitor& f) {
  f("m_MaxGlobalAnimalPopulation", m_MaxGlobalAnimalPopulation), f("m_MaxAmbientLoops", m_MaxAmbientLoops);
  f("m_AnimalAmbientSoundRadius", m_AnimalAmbientSoundRadius),
      f("m_AmbientSoundPeriod", m_AmbientSoundPeriod), f("m_HungerTime", m_HungerTime);
}

void AnimalController::OnStart() {
  NatureController::Instance()->OnViewModeChanged.Add(this, &AnimalController::OnViewModeChanged);
}
void AnimalController::OnViewModeChanged() {
  for (AnimalGameObject* animal : animals_)
    animal->ShowVersion(NatureController::Instance()->ViewMode() == NatureViewMode::OverView);
}

AnimalGameObject* AnimalController::SpawnAnimal(Vector2 at, const Ref<AnimalGameObject>& kind,
                                                AnimalPopulationInstance& population, BioSphere& home) {
  constexpr float kRadius = AnimalGameObject::kCollisionRadius;
  if (static_cast<int>(animals_.size()) > m_MaxGlobalAnimalPopulation) return nullptr;
  at = NatureController::Instance()->PosSafe2DWithScatter(at, kRadius);
  if (CollisionCircle::Any(at, kRadius, GetCollsionFilter(false))) return nullptr;
  const Quaternion turn = Quaternion::Euler(0, Random::Range(0.0f, 360.0f), 0);
  AnimalGameObject& animal =
      *InstantiateAt(&kind->Owner(), InWorld(at, WildmereLib::GetDepth(at)), turn, &Owner())
           ->Get<AnimalGameObject>();
  animal.Circle = std::make_unique<CollisionCircle>(animal, CollisionMask::Animal, at, kRadius);
  animal.Population = &population;
  animal.Home = &home;
  population.Animals.push_back(&animal);
  animals_.push_back(&animal);
  population.OnSpawn();
  Log::Info("[Wildmere] somebody moves in: " + NameOf(animal.Category));
  OnAnimalSpawned(animal.Category);
  return &animal;
}

void AnimalController::RemoveAnimal(AnimalGameObject& animal) {
  Log::Info("[Wildmere] somebody leaves: " + NameOf(animal.Category));
  std::erase(animals_, &animal);
  std::erase(animal.Population->Animals, &animal);
  animal.Circle = nullptr;
  Destroy(&animal.Owner());
}

// The nearest ones are heard.
void AnimalController::ChooseSounding() {
  const Vector3 ear = CameraController::Instance()->MainCamera().Owner().Position();
  auto away = [&](const AnimalGameObject* animal) { return Distance(animal->Owner().Position(), ear); };
  std::vector<AnimalGameObject*> near;
  for (AnimalGameObject* animal : animals_)
    if (away(animal) < m_AnimalAmbientSoundRadius) near.push_back(animal);
  std::sort(near.begin(), near.end(), [&](auto* a, auto* b) { return away(a) < away(b); });
  near.resize(std::min(near.size(), static_cast<size_t>(m_MaxAmbientLoops) + 1));
  sounding_.assign(near.begin(), near.end());
}

void AnimalController::OnFrame() {
  if (NatureController::Instance()->ViewMode() == NatureViewMode::OverView) return;
  if ((ambientTimer_ -= Time::DeltaTime()) < 0) {
    ChooseSounding();
    ambientTimer_ = m_AmbientSoundPeriod;
  }
  for (const Ref<AnimalGameObject>& animal : sounding_)
    if (animal) animal->UpdateAudio();
}

}  // namespace Wildmere
