#pragma once
// Who lives in a scene of the laboratory, and the order in which they are set up and called. Content lists
// the classes: UpdatePriorities.asset. Lists never change while they are walked.
#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Greenvat {

class IUpdateManaged {
 public:
  virtual ~IUpdateManaged() = default;
  virtual bool IsGone() const { return false; }  // somebody has destroyed it in this frame
};
// Once. Those of level -1 come before those of 0 and 1 that came with them.
class ISetuppable {
 public:
  virtual void Setup() = 0;
  virtual int GetPriortyLevel() const { return 0; }
};
class ILateSetuppable {  // when all that came with it are set up
 public:
  virtual void LateSetup() = 0;
};
class ITickable {
 public:
  virtual void Tick() = 0;
};
class ILateTickable {
 public:
  virtual void LateTick() = 0;
};
class IFixedTickable {  // each physics step
 public:
  virtual void FixedTick() = 0;
};

// Grouped by bucket; within one in the order in which they came.
template <class T>
class BucketList {
 public:
  void Add(T* element, size_t bucket) {
    const auto after = [](size_t b, const Entry& entry) { return b < entry.bucket; };
    elements_.insert(std::upper_bound(elements_.begin(), elements_.end(), bucket, after), {element, bucket});
  }
  void Remove(const T* element) {
    const auto found = std::find_if(elements_.begin(), elements_.end(),
                                    [&](const Entry& entry) { return entry.element == element; });
    if (found != elements_.end()) elements_.erase(found);
  }
  void Clear() { elements_.clear(); }
  bool Empty() const { return elements_.empty(); }
  template <class F>
  void Each(const F& call) const {
    for (const Entry& entry : elements_) call(*entry.element);
  }
  template <class F>
  void EachWithBucket(const F& call) const {
    for (const Entry& entry : elements_) call(*entry.element, entry.bucket);
  }

 private:
  struct Entry {
    T* element;
    size_t bucket;
  };
  std::vector<Entry> elements_;
};

class UpdatePriorityHub : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Types", Types); }
  std::vector<std::string> Types;
};

class UpdateManager : public Toolkit::SingleBehaviour<UpdateManager, Toolkit::SinglePolicy::kHolderClears> {
 public:
  using Bucketed = BucketList<IUpdateManaged>;
  void Fields(engine::FieldVisitor& f) override {
    f("PriorityHub", PriorityHub);
    f.Operation("DebugPrint", this, &UpdateManager::DebugPrint);
  }
  void OnFrame() override;
  void OnLateFrame() override;
  void OnStep() override;
  // Without a manager nothing happens.
  static void Add(IUpdateManaged& object);
  static void Remove(IUpdateManaged& object);
  void DebugPrint();  // who is in which bucket

 private:
  size_t BucketOf(const IUpdateManaged& object) const;  // throws for a class that isn't listed
  void AddPending();
  void AddBatch();
  void SetUp(size_t from);
  void RemovePending();
  bool IsLeaving(const IUpdateManaged& object) const {
    return std::ranges::count(removedObjects_, &object) > 0;
  }
  template <class T>
  void Call(const Bucketed& list, void (T::*call)());

  engine::Ref<UpdatePriorityHub> PriorityHub;
  Bucketed addedObjects_;
  std::vector<IUpdateManaged*> removedObjects_, objectsInSetup_;
  Bucketed tickables_, lateTickables_, fixedTickables_;
};

// A component that takes part.
class UpdateManagedBehaviour : public engine::Component, public IUpdateManaged {
 public:
  void OnStart() override;
  void OnDestroy() override;
  bool IsGone() const override { return Destroyed(); }
};

}  // namespace Greenvat
