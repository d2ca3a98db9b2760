#pragma once
// So many things, made once and handed out in turn. Nobody gives one back: who needs more at a time gets the
// oldest again.
#include <functional>
#include <memory>
#include <stdexcept>
#include <vector>

namespace Toolkit {

template <class T>
class CircularReusePool {
 public:
  explicit CircularReusePool(int size,
                             const std::function<std::unique_ptr<T>()>& make = std::make_unique<T>) {
    if (size < 1) throw std::invalid_argument("A pool needs something to hand out.");
    for (int i = 0; i < size; ++i) pool_.push_back(make());
  }
  T& Get() {
    T& next = *pool_[currentIndex_];
    currentIndex_ = (currentIndex_ + 1) % pool_.size();
    return next;
  }

 private:
  std::vector<std::unique_ptr<T>> pool_;
  size_t currentIndex_ = 0;
};

}  // namespace Toolkit
