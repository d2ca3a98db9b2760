#pragma once
// Hands one value to every component that takes values of its type.
#include "engine/scene/Component.h"

namespace MirelCore {

template <class T>
class IAssignable {
 public:
  virtual ~IAssignable() = default;
  virtual void Assign(T value) = 0;
};

// A target that is none or destroyed is harmless. What a receiver throws reaches the caller.
class AssignableUtil {
 public:
  template <class T>
  static void Assign(T value, const engine::Ref<engine::SceneObject>& target) {
    if (!target) return;
    for (const auto& receiver : target->GetAll<IAssignable<T>>()) receiver->Assign(value);
  }
  template <class T>
  static void Assign(T value, const engine::Ref<engine::Component>& target) {
    if (target) Assign<T>(value, engine::Ref(&target->Owner()));
  }
  template <class T>
  static void AssignInChildren(T value, const engine::Ref<engine::SceneObject>& target,
                               bool includeInactive) {
    if (!target) return;
    auto inactive = includeInactive ? engine::Inactive::kInclude : engine::Inactive::kSkip;
    for (const auto& receiver : target->GetAllBelow<IAssignable<T>>(inactive)) receiver->Assign(value);
  }
  template <class T>
  static void AssignInChildren(T value, const engine::Ref<engine::Component>& target, bool includeInactive) {
    if (target) AssignInChildren<T>(value, engine::Ref(&target->Owner()), includeInactive);
  }
};

}  // namespace MirelCore
