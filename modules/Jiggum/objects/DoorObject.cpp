/*
 * Eases a door open for good after its first use, and reports each use to the realm's objects.
 */
#include "modules/Jiggum/objects/DoorObject.h"

#include "modules/Jiggum/world/Realm.h"

namespace Jiggum {

void DoorObject::Tick(float seconds) {
  JObjectView::Tick(seconds);
  opened_ += ((openingDoor_ ? 1 : 0) - opened_) * engine::Clamp01(seconds * 4);
}

void DoorObject::SwitchRealm() {
  if (!realm_) return;
  openingDoor_ = true;
  realm_->objects.OnDoor(*root_);
}

}  // namespace Jiggum
