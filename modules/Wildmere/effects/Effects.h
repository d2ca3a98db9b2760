#pragma once
// All of the toy's effects, by the names of their objects.
#include "modules/Wildmere/effects/OneShotEffect.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class Effects final : public Toolkit::SingleBehaviour<Effects> {
 public:
  using Vector3 = engine::Vector3;
  static void Fire(const std::string& name, const Vector3& at, const EffectStart& start = {});
  static void MarkAtPos(const std::string& name, const Vector3& at);  // in each frame

 private:
  template <class T>
  static engine::Ref<T> Find(const std::string& name);
};

}  // namespace Wildmere
