#pragma once
// Whoever owns circles on the map, found again from them.
#include <unordered_map>

#include "modules/Wildmere/land/WildmereLib.h"
#include "toolkit/visit/Visit.h"

namespace Wildmere {

class CollisionRefObject {
 public:
  using Vector2 = engine::Vector2;
  // The circle goes with its owner; null for those that have none.
  CollisionRefObject(CollisionRef collsionRefPtr, float radius, Vector2 position);
  virtual ~CollisionRefObject() { CollisionRefObject::Destroy(); }
  CollisionRefObject(const CollisionRefObject&) = delete;
  CollisionRefObject& operator=(const CollisionRefObject&) = delete;
  virtual void Destroy();

  CollisionRef CollsionRefPtr;
  float CollisionRadius;
  Vector2 CollisionPosition;

  static CollisionRefObject* GetByPtr(CollisionRef collsionRefPtr);  // null: nobody's
  // The owners of one class whose circles overlap this one, in the library's order.
  template <class T>
  static std::vector<T*> GetAll(Vector2 at, float radius, int mask) {
    std::vector<T*> owners;
    if (WildmereLib::TestAllCollisionsMasked(at, radius, mask) > 0)
      for (CollisionRef ref : WildmereLib::GetCollisionRegister())
        if (T* owner = dynamic_cast<T*>(GetByPtr(ref))) owners.push_back(owner);
    return owners;
  }

 protected:
  // Further circles of the same owner.
  static void Enter(CollisionRef ref, CollisionRefObject* owner) { (*objectRegister_)[ref] = owner; }
  static void Leave(CollisionRef& ref);

 private:
  static inline Toolkit::PerVisit<std::unordered_map<CollisionRef, CollisionRefObject*>> objectRegister_;
};

}  // namespace Wildmere
