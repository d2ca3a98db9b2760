#pragma once
// Lets a bone lag behind and spring back like jelly: a point ahead of it is pulled along, and it points
// there.
#include <string>

#include "engine/scene/SceneObject.h"

namespace Greenvat {

class JiggleBone {
 public:
  using Vector3 = engine::Vector3;
  explicit JiggleBone(engine::Ref<engine::SceneObject> bone);
  void Restart();  // after it was put elsewhere
  void Stop(bool restoreScale);
  void Tick(float seconds);
  const engine::SceneObject* Bone() const { return bone_.Get(); }
  std::string ToString(const std::string& path) const;  // its settings
  const engine::Quaternion& LocalRest() const { return originalLocalRotation_; }

  Vector3 boneAxis{0, 1, 0};  // where it points at rest, in its own space
  float targetDistance = 2, axisStiffness = 0.2f, clampAngle = 45, bMass = 0.9f, bDamping = 0.75f;
  bool SquashAndStretch = false;
  float sideStretch = 0.15f, frontStretch = 0.2f;  // for each unit that it lags behind

 private:
  engine::Quaternion Rest() const;
  Vector3 Target() const;
  void UpdateJiggle();
  void Stretch(const Vector3& lag);

  engine::Ref<engine::SceneObject> bone_;
  Vector3 dynamicPos_, vel_, originalScale_;
  engine::Quaternion originalLocalRotation_, rot_;
  float left_ = 0;
};

}  // namespace Greenvat
