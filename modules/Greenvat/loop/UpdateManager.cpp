#include "modules/Greenvat/loop/UpdateManager.h"

#include <algorithm>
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
  manager._addedObjects.Remove(&object);
  std::ranges::replace(manager._objectsInSetup, &object, nullptr);
  manager._removedObjects.push_back(&object);
}

size_t UpdateManager::BucketOf(const IUpdateManaged& object) const {
  const std::string name = ClassName(typeid(object));
  const auto& types = PriorityHub->Types;
  const auto found = std::ranges::find(types, name);
  if (found == types.end()) throw std::out_of_range("UpdatePriorities.asset doesn't list " + name);
  return static_cast<size_t>(found - types.begin());
}

// --- The frame

template <class T, class F>
void UpdateManager::Call(const BucketList<T>& list, const F& call) {
  list.Each([&](IUpdateManaged& object) {
    if (IsLeaving(object) || object.IsGone()) return;
    try {
      call(object);
    } catch (...) {
      ReportException(dynamic_cast<Object*>(&object));
    }
  });
}

void UpdateManager::OnStep() {
  Call(_fixedTickables, [](IUpdateManaged& object) { dynamic_cast<IFixedTickable&>(object).FixedTick(); });
}

void UpdateManager::OnFrame() {
  RemovePending();
  Call(_tickables, [](IUpdateManaged& object) { dynamic_cast<ITickable&>(object).Tick(); });
}

void UpdateManager::OnLateFrame() {
  Call(_lateTickables, [](IUpdateManaged& object) { dynamic_cast<ILateTickable&>(object).LateTick(); });
  AddPending();
}

void UpdateManager::RemovePending() {
  for (const IUpdateManaged* object : _removedObjects)
    for (BucketList<IUpdateManaged>* list : {&_tickables, &_lateTickables, &_fixedTickables})
      list->Remove(object);
  _removedObjects.clear();
}

// --- Those who are new

void UpdateManager::AddPending() {
  RemovePending();
  for (int cycle = 0; cycle < kMostCycles && !_addedObjects.Empty(); ++cycle) {
    const size_t from = _objectsInSetup.size();
    _addedObjects.Each([this](IUpdateManaged& object) { _objectsInSetup.push_back(&object); });
    _addedObjects.Clear();
    SetUp(from);
  }
  for (size_t i = 0; i < _objectsInSetup.size(); ++i) {
    if (auto* late = dynamic_cast<ILateSetuppable*>(_objectsInSetup[i])) late->LateSetup();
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
  for (int level : {-1, 0, 1})
    for (size_t i = from; i < end; ++i) {
      auto* object = dynamic_cast<ISetuppable*>(_objectsInSetup[i]);
      if (!object || object->GetPriortyLevel() != level) continue;
      try {
        object->Setup();
      } catch (...) {
        ReportException(dynamic_cast<Object*>(_objectsInSetup[i]));
      }
    }
}

void UpdateManagedBehaviour::OnStart() {
  UpdateManager::Add(*this);
  if (auto* receiver = dynamic_cast<ITouchReceiver*>(this)) TouchSystem::AddTouchReceiver(*receiver);
}

void UpdateManagedBehaviour::OnDestroy() {
  UpdateManager::Remove(*this);
  if (auto* receiver = dynamic_cast<ITouchReceiver*>(this)) TouchSystem::RemoveTouchReceiver(*receiver);
}

}  // namespace Greenvat
