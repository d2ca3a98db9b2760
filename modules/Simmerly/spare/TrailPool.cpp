/*
 * Lends out a fixed number of copies made at the start, and takes a trail back in the first late
 * frame that finds it unmoved. A copy is free exactly when it has no borrower, so Lend serves both
 * ways: with an object to lend, with null to take back.
 */
#include "modules/Simmerly/spare/TrailPool.h"

#include <algorithm>

#include "modules/Simmerly/food/FoodGameObject.h"

using namespace engine;

namespace Simmerly {

void Poolable::Lend(SceneObject* owner) {
  // Runs before lentTo_ changes, so within NewOwner LentTo still gives the previous borrower.
  NewOwner(owner);
  lentTo_ = owner;
}
void Poolable::Dispose() {
  if (lentTo_ && Pool) Pool->DisposeInstance(*this, *lentTo_);
}

void Pool::Fields(FieldVisitor& f) {
  f("Poolable", Original), f("NullInstance", NullInstance), f("AmountOfObjects", AmountOfObjects);
}

void Pool::OnStart() {
  const Vector3 away(9999, 9999, 9999);
  for (int i = 0; i < AmountOfObjects; ++i) {
    Ref<SceneObject> copy = InstantiateAt(&Original->Owner(), away, {}, &Owner());
    instances_.push_back(copy->Get<Poolable>());
    instances_.back()->Pool = this;
  }
  if (NullInstance) NullInstance->Pool = this;
}

Ref<Poolable> Pool::GetInstance(SceneObject& owner) {
  const auto free = std::ranges::find_if(instances_, [](const Ref<Poolable>& one) { return !one->LentTo(); });
  if (free == instances_.end()) return NullInstance;
  (*free)->Lend(&owner);
  return *free;
}

void Pool::DisposeInstance(Poolable& instance, const SceneObject& owner) {
  // Only the present borrower can end the loan; a call on behalf of an earlier one changes
  // nothing.
  if (instance.LentTo().Get() == &owner) instance.Lend(nullptr);
}

// --- Trails

void PoolableTrail::NewOwner(SceneObject* owner) {
  constexpr float kOfTheFood = 0.8f;
  if (!owner) return;
  const Ref<FoodGameObject> food = owner->Get<FoodGameObject>();
  Ref<TrailRenderer> trail = Get<TrailRenderer>();
  // A food of width 2 at scale 0.5 gets a trail 0.8 wide.
  trail->Style().width = kOfTheFood * food->Instance->Size().x * food->Scale();
  trail->Clear();  // it doesn't come from where the last one was
}

Ref<PoolableTrail> PoolableTrail::UpdatePosition(const Vector3& position) {
  Owner().SetPosition(position);
  used_ = true;
  return this;
}

void PoolableTrail::OnLateFrame() {
  // Reads the mark and clears it for the next frame. A trail just lent must therefore be moved
  // before its next late frame, or it is free again.
  if (!std::exchange(used_, false)) Dispose();
}

Ref<PoolableTrail> NullTrailPoolable::UpdatePosition(const Vector3&) {
  if (!LentTo() || !Pool) return this;
  // The caller must keep what is returned: it is a real trail once one is free. The position isn't
  // passed on, so that trail first moves at the next call.
  return Pool->GetInstance(*LentTo()).As<PoolableTrail>();
}

}  // namespace Simmerly
