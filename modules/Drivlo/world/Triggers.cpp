/*
 * Counts colliders and turns the changes into calls on the behaviours of the same object. Volumes
 * and contacts both end up in Enter and Leave, which put each collider through Counts first. Only
 * the steps from 0 to 1 and from 1 to 0 reach the behaviours.
 */
#include "modules/Drivlo/world/Triggers.h"

#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/Utilities.h"

using namespace engine;

namespace Drivlo {

// Collected once, so a behaviour added to the object later isn't driven.
void QVTrigger::OnStart() { behaviours_ = Owner().GetAll<QVTriggeredObjectBehaviour>(); }
void QVTrigger::ActivateAll() {
  for (const Ref<QVTriggeredObjectBehaviour>& behaviour : behaviours_) behaviour->doActivate(true);
}
void QVTrigger::DeactivateAll() {
  for (const Ref<QVTriggeredObjectBehaviour>& behaviour : behaviours_) behaviour->doDeactivate(true);
}

bool QVAnyObjectTrigger::Counts(const Collider3D& other) const {
  return !carExcusive || QVUtilities::GameObjectContainsCollider(QVGameSettings::ActiveCar(), other);
}
void QVAnyObjectTrigger::Enter(const Collider3D& other) {
  // The test stands before the increment, so a foreign collider never changes the number. When two
  // wheels come in, the count goes to 1 and 2, and just the first activates.
  if (Counts(other) && ++numColliders_ == 1) ActivateAll();
}
void QVAnyObjectTrigger::Leave(const Collider3D& other) {
  // Stopping at zero matters: from -1 the next arrival would give 0 and activate nothing.
  if (!Counts(other) || numColliders_ == 0) return;
  if (--numColliders_ == 0) DeactivateAll();
}

void QVContactTrigger::OnContactBegin(const Contact3D& contact) {
  if (contact.other) Enter(*contact.other);
}
void QVContactTrigger::OnContactEnd(const Contact3D& contact) {
  if (contact.other) Leave(*contact.other);
}

}  // namespace Drivlo
