/*
 * Sorts managed objects into buckets by the place of their class in a list of priorities, sets
 * them up and calls their ticks. Who comes or goes is only queued at first: removals are carried
 * out before the ticks of a frame and again after its late ticks, when the newcomers are set up
 * and join the lists. So a list doesn't change while it is being walked. A managed behaviour signs
 * itself in when it starts and out when it is destroyed.
 */
#include "modules/Greenvat/loop/UpdateManager.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "modules/Greenvat/touch/TouchSystem.h"

using namespace engine;

namespace Greenvat {

static constexpr int kMostCycles = 10;

void UpdateManager::Add(IUpdateManaged& object) {
  if (Instance()) Instance()->_addedObjects.Add(&object, Instance()->BucketOf(object));
}

void UpdateManager::Remove(IUpdateManaged& object) {
  if (!Instance()) return;
  UpdateManager& manager = *Instance();
  // The object may be waiting, in the middle of its setup or ticking already, so all three places
  // are dealt with. Its slot in the setup is emptied, not erased, because the loops there go by
  // index.
  manager._addedObjects.Remove(&object);
  std::ranges::replace(manager._objectsInSetup, &object, nullptr);
  manager._removedObjects.push_back(&object);
}

size_t UpdateManager::BucketOf(const IUpdateManaged& object) const {
  // typeid sees the real class behind the interface, so each concrete class needs an entry of its
  // own. The third entry gives bucket 2.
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
  // An emptied slot casts to null too, and is passed over like an object without this contract.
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
    // Who was removed stays in the list until RemovePending, and must not be called in the
    // meantime.
    if (!IsLeaving(object) && !object.IsGone()) Try<T>(&object, [call](T& its) { (its.*call)(); });
  });
}

void UpdateManager::OnStep() { Call(_fixedTickables, &IFixedTickable::FixedTick); }

void UpdateManager::OnFrame() {
  RemovePending();
  Call(_tickables, &ITickable::Tick);
}

void UpdateManager::OnLateFrame() {
  Call(_lateTickables, &ILateTickable::LateTick);
  AddPending();
}

void UpdateManager::RemovePending() {
  for (const IUpdateManaged* object : _removedObjects)
    for (Bucketed* list : {&_tickables, &_lateTickables, &_fixedTickables}) list->Remove(object);
  _removedObjects.clear();
}

// --- Those who are new

// Those who come while others are set up are set up with them.
void UpdateManager::AddPending() {
  // Removals go first, or an object that left and came back within a frame would be thrown out
  // again by its old removal.
  RemovePending();
  while (!_addedObjects.Empty()) AddBatch();
}

void UpdateManager::AddBatch() {
  // Each further cycle takes in those that the last Setup calls added. After ten the batch goes on
  // to its late setup, and whoever still waits forms the next batch.
  for (int cycle = 0; cycle < kMostCycles && !_addedObjects.Empty(); ++cycle) {
    const size_t from = _objectsInSetup.size();
    _addedObjects.Each([this](IUpdateManaged& object) { _objectsInSetup.push_back(&object); });
    // Emptied before SetUp, so that what a Setup adds is kept for the next cycle.
    _addedObjects.Clear();
    SetUp(from);
  }
  for (size_t i = 0; i < _objectsInSetup.size(); ++i) {
    Try<ILateSetuppable>(_objectsInSetup[i], [](ILateSetuppable& late) { late.LateSetup(); });
    // Read again, since LateSetup may have removed the object and emptied its slot. One whose
    // LateSetup threw still joins its lists.
    IUpdateManaged* object = _objectsInSetup[i];
    if (!object) continue;
    const size_t bucket = BucketOf(*object);
    if (dynamic_cast<ITickable*>(object)) _tickables.Add(object, bucket);
    if (dynamic_cast<ILateTickable*>(object)) _lateTickables.Add(object, bucket);
    if (dynamic_cast<IFixedTickable*>(object)) _fixedTickables.Add(object, bucket);
  }
  _objectsInSetup.clear();
}

void UpdateManager::SetUp(size_t from) {
  const size_t end = _objectsInSetup.size();
  // A whole level is finished before the next begins: the last object of the batch, at level -1,
  // comes before the first one at level 0.
  for (int level : {-1, 0, 1})
    for (size_t i = from; i < end; ++i)
      Try<ISetuppable>(_objectsInSetup[i], [level](ISetuppable& object) {
        if (object.GetPriortyLevel() == level) object.Setup();
      });
}

// --- For who looks for something

static std::string Names(const UpdateManager::Bucketed& list) {
  std::string text;
  std::optional<size_t> last;
  list.EachWithBucket([&](const IUpdateManaged& object, size_t bucket) {
    // The empty optional equals no bucket, so even bucket 0 gets its heading.
    if (last != bucket) text += "\n" + std::to_string(bucket) + ":";
    last = bucket;
    text += ClassName(typeid(object)) + ", ";
  });
  return text;
}

void UpdateManager::DebugPrint() {
  Bucketed leaving;
  for (IUpdateManaged* object : _removedObjects) leaving.Add(object, BucketOf(*object));
  Log::Info("add pending " + Names(_addedObjects) + "\nremove pending " + Names(leaving) + "\ntick list " +
            Names(_tickables) + "\nlate tick list " + Names(_lateTickables));
}

void UpdateManagedBehaviour::OnStart() {
  // When a manager exists, a class without a priority throws here, before it is registered for
  // touches.
  UpdateManager::Add(*this);
  if (auto* receiver = dynamic_cast<ITouchReceiver*>(this)) TouchSystem::AddTouchReceiver(*receiver);
}

void UpdateManagedBehaviour::OnDestroy() {
  UpdateManager::Remove(*this);
  if (auto* receiver = dynamic_cast<ITouchReceiver*>(this)) TouchSystem::RemoveTouchReceiver(*receiver);
}

}  // namespace Greenvat
