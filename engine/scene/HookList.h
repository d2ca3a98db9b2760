/*
 * Keeps components in buckets sorted by their type's order and calls one member function on those
 * that have started. Each component stores its own position in hookSlots_, so Remove needs no
 * search. Removing leaves a null hole, because a Run may be in progress and relies on its indices;
 * Run closes the holes when it ends.
 */
#pragma once
// The components that want one per-frame hook, by order and then by when they were enabled.
#include <map>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

class HookList {
 public:
  HookList(int slot, void (Component::*hook)()) : slot_(slot), hook_(hook) {}
  void Add(Component& component) {
    Bucket& bucket = buckets_[component.GetType().order];
    bucket.items.push_back(&component);
    component.hookSlots_[slot_] = static_cast<uint32_t>(bucket.items.size());
  }
  void Remove(Component& component) {
    // The slot is the index plus one: 0 means not listed, which makes a second Remove harmless.
    uint32_t& slot = component.hookSlots_[slot_];
    if (!slot) return;
    Bucket& bucket = buckets_[component.GetType().order];
    bucket.items[slot - 1] = nullptr;
    ++bucket.holes;
    slot = 0;
  }
  void Run() {
    ++running_;
    for (auto& [order, bucket] : buckets_) {
      size_t count = bucket.items.size();  // who is enabled meanwhile waits for the next frame
      for (size_t i = 0; i < count;) {
        // The try block surrounds the inner loop, so it is entered again only after a throw. i
        // then still points at the component that threw, whose entry is null if it removed itself
        // first.
        try {
          for (; i < count; ++i) {
            Component* component = bucket.items[i];
            if (component && component->started_) (component->*hook_)();
          }
        } catch (...) {
          ReportException(bucket.items[i] ? bucket.items[i] : nullptr);
          ++i;
        }
      }
    }
    // A hook may cause a nested Run. Only the outermost one may compact, since the outer loops
    // still hold indices and counts.
    if (--running_ == 0)
      for (auto& [order, bucket] : buckets_) Close(bucket);
  }
  // Those whose turn it is, for callers that choose their own order.
  std::vector<Ref<Component>> Started() const {
    std::vector<Ref<Component>> started;
    for (auto& [order, bucket] : buckets_)
      for (Component* component : bucket.items)
        if (component && component->started_) started.emplace_back(component);
    return started;
  }
  void Clear() { buckets_.clear(); }

 private:
  struct Bucket {
    std::vector<Component*> items;
    size_t holes = 0;
  };
  void Close(Bucket& bucket) {
    if (bucket.holes == 0) return;
    size_t to = 0;
    for (Component* component : bucket.items)
      if (component) {
        // Moves survivors forward in order and rewrites their slots: {A, null, C} becomes {A, C},
        // and C's slot goes from 3 to 2.
        bucket.items[to++] = component;
        component->hookSlots_[slot_] = static_cast<uint32_t>(to);
      }
    bucket.items.resize(to);
    bucket.holes = 0;
  }
  int slot_;
  void (Component::*hook_)();
  int running_ = 0;
  std::map<int, Bucket> buckets_;
};

}  // namespace engine
