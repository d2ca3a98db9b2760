/*
 * Ties circles to their owners: an object built with a circle is entered under it, and when the
 * owner leaves, entry and circle go together.
 */
#include "modules/Wildmere/land/CollisionRefObject.h"

namespace Wildmere {

CollisionRefObject::CollisionRefObject(CollisionRef collsionRefPtr, float radius, Vector2 position)
    : CollsionRefPtr(collsionRefPtr), CollisionRadius(radius), CollisionPosition(position) {
  if (CollsionRefPtr) Enter(CollsionRefPtr, this);
}

void CollisionRefObject::Leave(CollisionRef& ref) {
  if (!ref) return;
  objectRegister_->erase(ref);
  WildmereLib::RemoveCollision(ref);
  // Cleared through the reference, so a second call, such as the destructor's after Destroy, does
  // nothing.
  ref = nullptr;
}
void CollisionRefObject::Destroy() { Leave(CollsionRefPtr); }

CollisionRefObject* CollisionRefObject::GetByPtr(CollisionRef collsionRefPtr) {
  const auto found = objectRegister_->find(collsionRefPtr);
  return found == objectRegister_->end() ? nullptr : found->second;
}

}  // namespace Wildmere
