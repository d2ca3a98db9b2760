#pragma once
// All enabled components of a class, in the order in which they were last enabled.
#include <algorithm>
#include <vector>

#include "engine/scene/Component.h"

namespace Toolkit {

template <class T>
class MultiBehaviour : public engine::Component {
 public:
  static const std::vector<T*>& Instances() { return instances_; }

  // Who overrides these calls them, too.
  void OnEnable() override { instances_.push_back(static_cast<T*>(this)); }
  void OnDisable() override {
    auto found = std::find(instances_.begin(), instances_.end(), static_cast<T*>(this));
    if (found != instances_.end()) instances_.erase(found);
  }

 private:
  static inline std::vector<T*> instances_;
};

}  // namespace Toolkit
