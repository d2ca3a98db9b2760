/*
 * Lets animals into the world and out again, keeps them in a register, and picks those that may be
 * heard. SpawnAnimal looks for a free place, builds the object there and registers it under its
 * collision entry, and RemoveAnimal finds it by the same entry. Searches by area go through the
 * collision data, while calls for the whole population walk the register. In the zoom view OnFrame
 * renews the list of near animals from time to time and lets those on it count down to their next
 * sound.
 */
#include "modules/Wildmere/animals/AnimalController.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/animals/Movement.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void AnimalController::Fields(FieldVisitor& f) {
  f("MaxGlobalAnimalPopulation", MaxGlobalAnimalPopulation), f("MaxAmbientLoops", MaxAmbientLoops);
  f("AnimalAmbientSoundRadius", AnimalAmbientSoundRadius), f("AmbientSoundPeriod", AmbientSoundPeriod),
      f("HungerTime", HungerTime);
  f("Trail", Trail), f("ThoughtModel", ThoughtModel), f("SurpriseTexture", SurpriseTexture);
  f("AcornTexture", AcornTexture), f("MushroomTexture", MushroomTexture),
      f("BlueBerryTexture", BlueBerryTexture), f("RedBerryTexture", RedBerryTexture),
      f("FishTexture", FishTexture);
  f("GrowDuration", GrowDuration), f("FullGrowDuration", FullGrowDuration), f("GrowCurve", GrowCurve),
      f("FullGrowCurve", FullGrowCurve);
}
void AnimalController::OnDestroy() { animalRegister_.clear(); }

Ref<Texture> AnimalController::FoodTexture(FoodCategory food) const {
  switch (food) {
    case FoodCategory::Mushroom:
      return MushroomTexture;
    case FoodCategory::Acorn:
      return AcornTexture;
    case FoodCategory::BlueBerry:
      return BlueBerryTexture;
    case FoodCategory::RedBerry:
      return RedBerryTexture;
    case FoodCategory::Fish:
      return FishTexture;
  }
  // A value that has no case above gets no texture.
  return nullptr;
}

AnimalObjectInstance* AnimalController::SpawnAnimal(Vector2 position, const Ref<AnimalGameObject>& animal,
                                                    AnimalPopulationInstance& popInst, BioSphere& bioSphere,
                                                    const Vector3&) {
  if (static_cast<int>(animalRegister_.size()) > MaxGlobalAnimalPopulation) return nullptr;
  // The place may shift here, so the collision test, the height and the new entry all have to use
  // the result and not the position that was asked for.
  position = NatureController::Instance()->PosSafe2DWithScatter(position, ANIMAL_SPAWN_RADIUS);
  if (TestCollision(position, ANIMAL_SPAWN_RADIUS, false)) return nullptr;
  const Vector3 place = InWorld(position, WildmereLib::GetDepth(position));
  const Quaternion turn = Quaternion::Euler(0, Random::Range(0.0f, 360.0f), 0);
  const Ref<AnimalGameObject> go =
      InstantiateAt(&animal->Owner(), place, turn, &Owner())->GetOrAdd<AnimalGameObject>();
  CollisionRef ref = nullptr;
  // This fills in ref, which becomes the key in the register, so it has to happen before the
  // instance is stored.
  WildmereLib::PlaceCollision(position, ANIMAL_SPAWN_RADIUS, CollisionMask::Animal, ref);
  auto& inst = animalRegister_[ref] =
      std::make_unique<AnimalObjectInstance>(*go, popInst, bioSphere, ref, position);
  // The population and the listeners are told last, when the animal can already be found in the
  // register.
  popInst.OnSpawn();
  Log::Info("[Wildmere] somebody moves in: " + NameOf(go->Category));
  OnAnimalSpawned(go->Category);
  return inst.get();
}

void AnimalController::RemoveAnimal(AnimalObjectInstance& animalInst) {
  Log::Info("[Wildmere] somebody leaves: " + NameOf(animalInst.animalGameObject->Category));
  // Extracting takes the animal out of the register but keeps it alive until this method ends.
  // With an erase, the unique_ptr would delete it before Destroy could run.
  const auto registered = animalRegister_.extract(animalInst.CollsionRefPtr);
  animalInst.Destroy();
}

std::vector<AnimalObjectInstance*> AnimalController::GetAnimalsInArea(Vector2 position, float radius) const {
  return CollisionRefObject::GetAll<AnimalObjectInstance>(
      NatureController::Instance()->PosSafe2D(position, radius), radius, CollisionMask::Animal);
}
void AnimalController::ForeachAnimal(const Action& action) const {
  // The action must not spawn or remove animals, since that would change the map while it is being
  // walked.
  for (const auto& [ref, animal] : animalRegister_) action(*animal);
}
void AnimalController::ShowOverViewAnimals() {
  ForeachAnimal([](AnimalObjectInstance& animal) { animal.ShowOverViewVersion(); });
}
void AnimalController::ShowZoomViewAnimals() {
  ForeachAnimal([](AnimalObjectInstance& animal) { animal.ShowZoomViewVersion(); });
}

// --- Who is heard: the nearest ones

void AnimalController::ChooseLoops() {
  const Vector3 ear = CameraController::Instance()->ZoomviewCamera().GetTrans().Position();
  std::vector<std::pair<float, AnimalGameObject*>> near;
  for (const auto& [ref, animal] : animalRegister_) {
    const Ref<AnimalGameObject>& go = animal->animalGameObject;
    if (const float away = Distance(go->Mover().position, ear); away < AnimalAmbientSoundRadius)
      near.emplace_back(away, go.Get());
  }
  // Nearest first, so that the cut below drops those farthest away.
  std::ranges::sort(near, {}, &std::pair<float, AnimalGameObject*>::first);
  // The smaller count is taken because resize would otherwise fill the list up with null pointers
  // when only a few animals are near.
  near.resize(std::min(near.size(), static_cast<size_t>(MaxAmbientLoops) + 1));
  currentLoops_.clear();
  for (const auto& [away, animal] : near) currentLoops_.emplace_back(animal);
}

void AnimalController::OnFrame() {
  if (NatureController::Instance()->ViewMode != NatureViewMode::ZoomView) return;
  // The timer starts at 0, so the list is chosen as soon as time passes in the zoom view, and then
  // about every AmbientSoundPeriod. In other views it stands still. The frame that chooses plays
  // nothing.
  if ((ambientTimer_ -= Time::DeltaTime()) < 0) {
    ChooseLoops();
    ambientTimer_ = AmbientSoundPeriod;
    return;
  }
  // The list can be a whole period old, so each entry is checked before it is used.
  for (const Ref<AnimalGameObject>& animal : currentLoops_)
    if (animal) animal->UpdateAudio();
}

}  // namespace Wildmere
