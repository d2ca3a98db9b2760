/*
 * Ties one animal's game object to its collision entry, its home and its population. Construction
 * links the animal with its game object and its population, movement refreshes the collision
 * entry, and a lost or new home sends the animal off through its behaviour. Destroy undoes the
 * links in order: first the population, then the scene object, last the base class.
 */
#include "modules/Wildmere/animals/AnimalObjectInstance.h"

#include "engine/core/Log.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

AnimalObjectInstance::AnimalObjectInstance(AnimalGameObject& go, AnimalPopulationInstance& popInst,
                                           Wildmere::BioSphere& home, CollisionRef ref, Vector2 position)
    : CollisionRefObject(ref, AnimalController::ANIMAL_SPAWN_RADIUS, position),
      BioSphere(&home),
      animalGameObject(&go),
      trans(&go.Owner()),
      PopulationInstance(&popInst) {
  // The base class was built with ANIMAL_SPAWN_RADIUS. The game object takes that radius over, and
  // UpdateCollision later reads it from there, not from this object.
  go.CollisionRadius = CollisionRadius;
  go.AnimalInstance = this;
  popInst.Animals.push_back(this);
}
// Clears the back pointer, so that a game object that outlives this one doesn't keep a dangling
// address.
AnimalObjectInstance::~AnimalObjectInstance() {
  if (animalGameObject) animalGameObject->AnimalInstance = nullptr;
}

void AnimalObjectInstance::UpdateCollision() {
  if (!CollsionRefPtr) return Log::Warning("Trying to delete deleted object. WTF?!");
  const Vector2 at = NatureController::Instance()->PosSafe2D(OnMap(trans->Position()), 0);
  // Standing still costs no collision update. The comparison is with the corrected position, the
  // same value that is stored below.
  if (at == lastPos_) return;
  WildmereLib::MoveCollision(at, animalGameObject->CollisionRadius, CollsionRefPtr);
  CollisionPosition = lastPos_ = at;
}

void AnimalObjectInstance::ShowOverViewVersion() { animalGameObject->ShowOverViewVersion(); }
void AnimalObjectInstance::ShowZoomViewVersion() { animalGameObject->ShowZoomViewVersion(); }
void AnimalObjectInstance::MakePolar() { animalGameObject->MakePolar(); }
void AnimalObjectInstance::MakeVariant() { animalGameObject->MakeVariant(); }
void AnimalObjectInstance::ToolInteractionAt(const Vector3& worldPos) {
  animalGameObject->Behaviour().OnFleeFrom(worldPos, 2);
}

void AnimalObjectInstance::EmigrateHome() {
  animalGameObject->Behaviour().EmigrateTo(BioSphere->Position, BioSphere->Radius * 0.5f);
}
void AnimalObjectInstance::OnBioSphereAdded(Wildmere::BioSphere& cell) {
  // Only an animal without a home takes the new one; the others stay where they belong.
  if (BioSphere) return;
  BioSphere = &cell;
  EmigrateHome();
}
// To the nearest one that is left; without any it leaves the map.
void AnimalObjectInstance::OnBioSphereRemoved(Wildmere::BioSphere& cell) {
  if (BioSphere != &cell) return;
  // The search starts at the last recorded collision position. A null result also marks the animal
  // as homeless, which OnBioSphereAdded tests.
  BioSphere = PopulationInstance->FindClosestBioAvalibleBioSphere(CollisionPosition);
  if (BioSphere)
    EmigrateHome();
  else
    animalGameObject->Behaviour().SwitchState(AnimationState::DIE);
}

void AnimalObjectInstance::RemoveMe() { AnimalController::Instance()->RemoveAnimal(*this); }
void AnimalObjectInstance::Destroy() {
  // The pointer is nulled after the erase, so a second call doesn't touch the population again.
  if (PopulationInstance) std::erase(PopulationInstance->Animals, this);
  PopulationInstance = nullptr;
  if (trans) engine::Destroy(trans);
  CollisionRefObject::Destroy();
}

}  // namespace Wildmere
