/*
 * Turns the state of two lamps into what the victim does on the bed. The bed lamp decides whether
 * anyone is lured at all, and the ceiling light chooses between sitting and sleeping. Each switch
 * of a lamp ends in CheckStates, and the victim's arrival in Interact; both lead to DoInteract,
 * which moves victimInteractingOnMe between NONE, SIT and SLEEP.
 */
#include "modules/Hushwick/house/BedContainer.h"

#include "engine/core/Log.h"
#include "modules/Hushwick/house/LureContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"

using namespace engine;

namespace Hushwick {

void BedContainer::Fields(FieldVisitor& f) {
  InteractiveObjectContainer::Fields(f);
  f("oldManInteractSpot", oldManInteractSpot), f("bedLampsTransform", bedLampsTransform);
  f("ceilingLightTransform", ceilingLightTransform);
}

void BedContainer::OnEnable() {
  if (interactSpots.empty()) Log::Info(OwnerName() + " is missing it's interact spot");
  sitFromSide = true;
  victimInteractingOnMe = InteractType::NONE;
  if (bedLampsTransform) bedLamps_ = bedLampsTransform->Get<LureContainer>();
  if (ceilingLightTransform) ceilingLight_ = ceilingLightTransform->Get<LureContainer>();
  for (const Ref<LureContainer>& lamp : {bedLamps_, ceilingLight_})
    if (lamp) lamp->CombinedLureDelegate = {this, &BedContainer::CheckStates};
  Listen(Events::Reached, this, &BedContainer::Interact);
  for (const Message<>& event : {Events::VisibleBigGaspo, Events::HiddenBigGaspo, Events::WakeUp})
    Listen(event, this, &BedContainer::Reset);
  Listen(Events::VictimSwitchingState, this, &BedContainer::PauseABit);
  UpdateInteractSpots();
}

bool BedContainer::IsTurnedOn() const { return bedLamps_ && bedLamps_->IsTurnedOn(); }

void BedContainer::CheckStates() {
  // A lure may still be waiting from the last switch. It must not go out after the lamp is off,
  // nor twice.
  StopRoutine("Lure");
  if (!IsTurnedOn()) {
    Bus::Broadcast(Events::StopLure, currentInteractSpots);
    Bus::Broadcast(Events::Rise, true);
    victimInteractingOnMe = InteractType::NONE;
  } else if (victimInteractingOnMe != InteractType::NONE) {
    DoInteract();
  } else {
    StartRoutine(LureLater(), "Lure");
  }
}
Routine BedContainer::LureLater() {
  if (nervousDelay > 0) co_await Seconds(nervousDelay);
  UpdateInteractSpots();
  // Comes after the update, as it overwrites an entry of the list that has just been brought up to
  // date.
  SetVictimSpecificInteractSpot();
  Bus::Broadcast(Events::Lure, this);
}

void BedContainer::Interact(Vector2 place) {
  // Reached carries only a place, so this tells whether it was this bed. The limit is a squared
  // distance and stands for 0.00001 units.
  bool here = !currentInteractSpots.empty() && currentInteractSpots.back() &&
              (currentInteractSpots.back()->Position().XY() - place).SqrLength() < 1e-10f;
  if (here || IsFinalSpot(place)) DoInteract();
}

// With the bed lamp on: ceiling light on gives SLEEP; off again gives SIT by way of SitUp; off
// from the start means SitDownHere. The ceiling light alone does nothing.
void BedContainer::DoInteract() {
  if (!IsTurnedOn()) return;
  if (ceilingLight_ && ceilingLight_->IsTurnedOn()) {
    victimInteractingOnMe = InteractType::SLEEP;
    Bus::Broadcast(Events::StartSleepInteract);
  } else if (victimInteractingOnMe == InteractType::SLEEP) {
    victimInteractingOnMe = InteractType::SIT;
    Bus::Broadcast(Events::SitUp);
  } else {
    SitDownHere();
  }
}

// Unlike a lamp that goes out, this sends no Rise: only the lure ends and the bed forgets its
// guest.
void BedContainer::Reset() {
  Bus::Broadcast(Events::StopLure, currentInteractSpots);
  victimInteractingOnMe = InteractType::NONE;
}
void BedContainer::PauseABit(float seconds) {
  for (const Ref<LureContainer>& lamp : {bedLamps_, ceilingLight_})
    if (lamp) lamp->DisableTouchEntirelyForAwhile(seconds);
}

void BedContainer::StartOn() {
  SetVictimSpecificInteractSpot();
  for (const Ref<LureContainer>& lamp : {bedLamps_, ceilingLight_})
    if (lamp) lamp->StartOn();
}
void BedContainer::SetVictimSpecificInteractSpot() {
  if (*VictimMetaData::currentVictim == "oldman" && oldManInteractSpot && !currentInteractSpots.empty())
    currentInteractSpots.back() = oldManInteractSpot;
}

}  // namespace Hushwick
