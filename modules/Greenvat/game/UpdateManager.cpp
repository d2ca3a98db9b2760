/*
 * Sets up newcomers and calls the members in the order of their buckets, a bucket being the place
 * of the class in the priority list. Add and Remove leave the tick lists alone; these change at
 * the start of a frame and after the late ticks. Whoever is added during the ticks is therefore
 * set up at the end of that frame and first ticked in the next.
 */
#include "modules/Greenvat/game/UpdateManager.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "modules/Greenvat/touch/TouchSystem.h"

using namespace engine;

namespace Greenvat {

// When newcomers keep bringing newcomers, a batch closes after ten rounds and gets its late setup;
// AddPending takes the rest in another batch.
static constexpr int kMostCycles = 10;

void UpdateManager::Add(IUpdateManaged& object) {
  if (Instance()) Instance()->addedObjects_.Add(&object, Instance()->BucketOf(object));
}

void UpdateManager::Remove(IUpdateManaged& object) {
  if (!Instance()) return;
  UpdateManager& manager = *Instance();
  manager.addedObjects_.Remove(&object);
  // Blanked instead of erased, because AddBatch and SetUp may be walking this list by index. Try
  // passes over a null.
  std::ranges::replace(manager.objectsInSetup_, &object, nullptr);
  manager.removedObjects_.push_back(&object);
}

size_t UpdateManager::BucketOf(const IUpdateManaged& object) const {
  // This is the name of the object's actual class, so a derived class needs its own entry in the
  // list.
  const std::string name = ClassName(typeid(object));
  const auto& types = PriorityHub->Types;
  const auto found = std::ranges::find(types, name);
  if (found == types.end()) throw std::out_of_range("UpdatePriorities.asset doesn't list " + name);
  return static_cast<size_t>(found - types.begin());
}

// --- The frame

// Whoever fails doesn't keep the others from their turn.
template <class T, class F>
static void Try(IUpdateManaged* object, const F& call) {
  // Casts across from one interface to another, and gives null for a null object as well as for
  // one without this contract.
  T* contract = dynamic_cast<T*>(object);
  if (!contract) return;
  try {
    call(*contract);
  } catch (...) {
    ReportException(dynamic_cast<Object*>(object));
  }
}

template <class T>
void UpdateManager::Call(const Bucketed& list, void (T::*call)()) {
  list.Each([&](IUpdateManaged& object) {
    // Leaving is asked first: it compares addresses only, while a removed object may no longer
    // exist to answer IsGone.
    if (!IsLeaving(object) && !object.IsGone()) Try<T>(&object, [call](T& its) { (its.*call)(); });
  });
}

void UpdateManager::OnStep() { Call(fixedTickables_, &IFixedTickable::FixedTick); }

void UpdateManager::OnFrame() {
  RemovePending();
  Call(tickables_, &ITickable::Tick);
}

void UpdateManager::OnLateFrame() {
  Call(lateTickables_, &ILateTickable::LateTick);
  AddPending();
}

void UpdateManager::RemovePending() {
  for (const IUpdateManaged* object : removedObjects_)
    for (Bucketed* list : {&tickables_, &lateTickables_, &fixedTickables_}) list->Remove(object);
  removedObjects_.clear();
}

// --- Those who are new

// Those who come while others are set up are set up with them.
void UpdateManager::AddPending() {
  // Old removals go before the newcomers come in; done later, they would strike out an object that
  // was removed and then added again.
  RemovePending();
  while (!addedObjects_.Empty()) AddBatch();
}

void UpdateManager::AddBatch() {
  for (int cycle = 0; cycle < kMostCycles && !addedObjects_.Empty(); ++cycle) {
    // If three come and one of them adds two more, the first round sets up indexes 0 to 2 and the
    // second 3 and 4; late setup then runs over all five.
    const size_t from = objectsInSetup_.size();
    addedObjects_.Each([this](IUpdateManaged& object) { objectsInSetup_.push_back(&object); });
    addedObjects_.Clear();
    SetUp(from);
  }
  for (size_t i = 0; i < objectsInSetup_.size(); ++i) {
    Try<ILateSetuppable>(objectsInSetup_[i], [](ILateSetuppable& late) { late.LateSetup(); });
    // Read again, because LateSetup may have removed the object and blanked its entry.
    IUpdateManaged* object = objectsInSetup_[i];
    if (!object) continue;
    const size_t bucket = BucketOf(*object);
    if (dynamic_cast<ITickable*>(object)) tickables_.Add(object, bucket);
    if (dynamic_cast<ILateTickable*>(object)) lateTickables_.Add(object, bucket);
    if (dynamic_cast<IFixedTickable*>(object)) fixedTickables_.Add(object, bucket);
  }
  objectsInSetup_.clear();
}

void UpdateManager::SetUp(size_t from) {
  const size_t end = objectsInSetup_.size();
  // One pass for each level, so level outranks bucket within a round. An object with another level
  // would match no pass and miss its Setup.
  for (int level : {-1, 0, 1})
    for (size_t i = from; i < end; ++i)
      Try<ISetuppable>(objectsInSetup_[i], [level](ISetuppable& object) {
        if (object.GetPriortyLevel() == level) object.Setup();
      });
}

// --- For who looks for something

static std::string Names(const UpdateManager::Bucketed& list) {
  std::string text;
  std::optional<size_t> last;
  list.EachWithBucket([&](const IUpdateManaged& object, size_t bucket) {
    // An empty optional differs from any number, so bucket 0 gets its heading too.
    if (last != bucket) text += "\n" + std::to_string(bucket) + ":";
    last = bucket;
    text += ClassName(typeid(object)) + ", ";
  });
  return text;
}

void UpdateManager::DebugPrint() {
  Bucketed leaving;
  for (IUpdateManaged* object : removedObjects_) leaving.Add(object, BucketOf(*object));
  Log::Info("add pending " + Names(addedObjects_) + "\nremove pending " + Names(leaving) + "\ntick list " +
            Names(tickables_) + "\nlate tick list " + Names(lateTickables_));
}

// A class that overrides this must still call it, as SceneController does, or it is neither set up
// nor ticked.
void UpdateManagedBehaviour::OnStart() {
  UpdateManager::Add(*this);
  if (auto* receiver = dynamic_cast<ITouchReceiver*>(this)) TouchSystem::AddTouchReceiver(*receiver);
}

void UpdateManagedBehaviour::OnDestroy() {
  UpdateManager::Remove(*this);
  if (auto* receiver = dynamic_cast<ITouchReceiver*>(this)) TouchSystem::RemoveTouchReceiver(*receiver);
}

}  // namespace Greenvat
