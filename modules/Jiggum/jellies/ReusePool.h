#pragma once
// Things of a scene that come and go often: they are made once, and wait here between their turns.
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Jiggum {

template <class T>
class ReusePool {
 public:
  using InitReusableDelegate = std::function<engine::Ref<T>()>;
  // `maxPoolSize` is only told by ToString().
  ReusePool(int startPoolSize, int maxPoolSize, InitReusableDelegate make)
      : make_(std::move(make)), maxPoolSize_(maxPoolSize) {
    for (int i = 0; i < startPoolSize; ++i) unusedPool_.push_back(CreateNew());
  }

  engine::Ref<T> AcquireReusable() {
    if (unusedPool_.empty()) return CreateNew();
    const engine::Ref<T> reusable = unusedPool_.back();
    unusedPool_.pop_back();
    return reusable;
  }
  void ReleaseReusable(const engine::Ref<T>& reusable) {
    reusable->PrepareForReuse();
    unusedPool_.push_back(reusable);
  }
  std::string ToString() const {
    const int unused = static_cast<int>(unusedPool_.size());
    return "max: " + std::to_string(maxPoolSize_) + " currentSize " + std::to_string(poolSize_) +
           " unused: " + std::to_string(unused) + " used: " + std::to_string(poolSize_ - unused);
  }

 private:
  engine::Ref<T> CreateNew() {
    ++poolSize_;
    return make_();
  }
  InitReusableDelegate make_;
  std::vector<engine::Ref<T>> unusedPool_;
  int poolSize_ = 0, maxPoolSize_;
};

}  // namespace Jiggum
