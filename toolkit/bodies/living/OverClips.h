#pragma once
// Changes of a bone on top of what clips write. In each frame a clip either writes the bone anew, or leaves
// it as it was left here: then what it wrote last still counts. So does each axis of a place or a scale, as
// clips may write a single one. Compared exactly, or small errors would add up.
#include <cstring>
#include <type_traits>

#include "engine/scene/SceneObject.h"

namespace Toolkit {

template <class T, auto get, auto set>
class OverClips {
 public:
  explicit OverClips(engine::Ref<engine::SceneObject> bone = nullptr) : bone_(std::move(bone)) {}
  explicit operator bool() const { return bone_.Get() != nullptr; }
  engine::SceneObject& Bone() const { return *bone_; }

  // What clips say.
  const T& Below() {
    T now = (bone_.Get()->*get)();
    if constexpr (std::is_same_v<T, engine::Vector3>) {
      for (float T::*axis : {&T::x, &T::y, &T::z})
        if (!known_ || now.*axis != written_.*axis) below_.*axis = now.*axis;
    } else if (!known_ || std::memcmp(&now, &written_, sizeof(T)) != 0) {
      below_ = now;
    }
    return below_;
  }
  void Set(const T& value) {
    (bone_.Get()->*set)(value);
    written_ = (bone_.Get()->*get)();
    known_ = true;
  }

 private:
  engine::Ref<engine::SceneObject> bone_;
  T below_, written_;
  bool known_ = false;
};

using TurnOverClips = OverClips<engine::Quaternion, &engine::SceneObject::LocalRotation,
                                &engine::SceneObject::SetLocalRotation>;
using PlaceOverClips =
    OverClips<engine::Vector3, &engine::SceneObject::LocalPosition, &engine::SceneObject::SetLocalPosition>;
using ScaleOverClips = OverClips<engine::Vector3, &engine::SceneObject::LocalScale,
                                 static_cast<void (engine::SceneObject::*)(const engine::Vector3&)>(
                                     &engine::SceneObject::SetLocalScale)>;

}  // namespace Toolkit
