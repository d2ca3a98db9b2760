#pragma once
// The one enabled component of a class, for everybody:
//   class Kitchen : public Toolkit::SingleBehaviour<Kitchen> { ... };
//   Kitchen::Instance()->...
#include "engine/scene/World.h"

namespace Toolkit {

enum class SinglePolicy {
  kAnyClears,     // whichever is disabled, Instance becomes none
  kHolderClears,  // only the one that Instance holds clears it
  kReplace,       // as kHolderClears; a new one destroys the one before
};

template <class T, SinglePolicy kPolicy = SinglePolicy::kAnyClears, class Base = engine::Component>
class SingleBehaviour : public Base {
 public:
  static const engine::Ref<T>& Instance() { return instance_; }

  // Who overrides these calls them, too.
  void OnEnable() override {
    T* self = static_cast<T*>(this);
    if (kPolicy == SinglePolicy::kReplace && instance_ != self) engine::Destroy(instance_);
    instance_ = self;
  }
  void OnDisable() override {
    if (kPolicy == SinglePolicy::kAnyClears || instance_ == static_cast<T*>(this) || !instance_)
      instance_ = nullptr;
  }

 private:
  static inline engine::Ref<T> instance_;
};

}  // namespace Toolkit
