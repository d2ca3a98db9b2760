#pragma once
// Things of one class that come and go often: they are made once and used again. Who gets one owes an
// Unretain(); what nobody retains any more goes back to the pool while others are handed out.
//
//   struct Drop : Reusable { void PrepareForRecycle() { ... } };
//   ReusePool<Drop> drops(20);
//   Drop& drop = drops.GetRetainedReusable();
#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Time.h"
#include "toolkit/pools/Reusable.h"

namespace Toolkit {

template <class T>
class ReusePool {
 public:
  // `make` gives things that belong to somebody else, such as components of a scene. Without it the pool
  // makes its own.
  explicit ReusePool(int startPoolSize, std::function<T*()> make = {}) : make_(std::move(make)) {
    for (int i = 0; i < startPoolSize; ++i) unusedPool_.push_back(CreateNew());
  }

  T& GetRetainedReusable() {
    T& reusable = Acquire();
    reusable.Retain();
    return reusable;
  }
  // For this frame only: nobody has to give it back.
  T& GetTemporaryReusable() {
    T& reusable = GetRetainedReusable();
    temporaryRetains_.push_back(&reusable);
    return reusable;
  }
  void ForceRecycle(T& reusable) {  // even if it is retained
    auto found = std::find(usedList_.begin(), usedList_.end(), &reusable);
    if (found == usedList_.end()) return;
    usedList_.erase(found);
    reusable.PrepareForRecycle();
    unusedPool_.push_back(&reusable);
  }
  // Takes back what nobody retains: so many at most, or all of it.
  void AttemptRecycle(int count = 0) {
    for (size_t i = 0; i < usedList_.size();) {
      if (usedList_[i]->GetRetainCount() != 0) {
        ++i;
        continue;
      }
      ForceRecycle(*usedList_[i]);
      if (--count == 0) return;
    }
  }
  // In the order in which they were handed out.
  const std::vector<T*>& GetUsedList() const { return usedList_; }
  int GetActiveCount() const { return static_cast<int>(usedList_.size()); }

 private:
  T* CreateNew() { return make_ ? make_() : own_.emplace_back(std::make_unique<T>()).get(); }
  T& Acquire() {
    if (int64_t frame = engine::Time::FrameCount(); frame != temporaryRetainFrame_) {
      for (T* reusable : temporaryRetains_) reusable->Unretain();
      temporaryRetains_.clear();
      temporaryRetainFrame_ = frame;
    }
    AttemptRecycle(3);
    if (unusedPool_.empty()) unusedPool_.push_back(CreateNew());
    usedList_.push_back(unusedPool_.back());
    unusedPool_.pop_back();
    return *usedList_.back();
  }

  std::function<T*()> make_;
  std::vector<std::unique_ptr<T>> own_;
  std::vector<T*> unusedPool_, usedList_, temporaryRetains_;
  int64_t temporaryRetainFrame_ = 0;
};

}  // namespace Toolkit
