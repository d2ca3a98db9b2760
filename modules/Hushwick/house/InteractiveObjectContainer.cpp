#include "modules/Hushwick/house/InteractiveObjectContainer.h"

#include "engine/core/Random.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Hushwick {

void InteractiveObjectContainer::Fields(FieldVisitor& f) {
  f("onStart", onStart), f("scareLevel", scareLevel), f("interactSpots", interactSpots);
  f("interactSpotsToTheRight", interactSpotsToTheRight), f("scareOnLure", scareOnLure),
      f("nervousDelay", nervousDelay);
  f("disableTouchOnSit", disableTouchOnSit), f("riseAfterSeconds", riseAfterSeconds),
      f("sitFromSide", sitFromSide);
}

void InteractiveObjectContainer::UpdateInteractSpots() {
  Ref<SceneObject> victim = interactSpotsToTheRight.empty() ? nullptr : World::FindWithTag("Victim");
  bool fromRight = victim && Owner().Position().x < victim->Position().x;
  currentInteractSpots = fromRight ? interactSpotsToTheRight : interactSpots;
}

Ref<SceneObject> InteractiveObjectContainer::GetFinalInteractSpot() const {
  return interactSpots.empty() ? Ref<SceneObject>() : interactSpots.back();
}
bool InteractiveObjectContainer::IsFinalSpot(Vector2 place) const {
  Ref<SceneObject> spot = GetFinalInteractSpot();
  return spot && (spot->Position().XY() - place).SqrLength() < 1e-10f;
}

void InteractiveObjectContainer::Sit(Vector2 place) {
  if (IsFinalSpot(place)) SitDownHere();
}
void InteractiveObjectContainer::SitDownHere() {
  victimInteractingOnMe = InteractType::SIT;
  Bus::Broadcast(Events::StartSitInteract, sitFromSide);
  Bus::Broadcast(Events::StopLure, currentInteractSpots);
  if (disableTouchOnSit && touchInputParser) touchInputParser->touchBusy = true;
  RiseAfterSeconds();
}

void InteractiveObjectContainer::SwitchSomethingOn() {
  std::vector<Ref<InteractiveObjectContainer>> objects;
  for (const Ref<InteractiveObjectContainer>& object : World::FindAll<InteractiveObjectContainer>())
    if (object->Enabled() && object->onStart != OnStartKind::NONE) objects.push_back(object);
  if (!objects.empty())
    objects[static_cast<size_t>(Random::Range(0, static_cast<int>(objects.size())))]->StartOn();
}

}  // namespace Hushwick
