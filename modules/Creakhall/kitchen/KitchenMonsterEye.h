#pragma once
// Moves one pupil toward what its monster looks at.
#include "engine/scene/SceneObject.h"

namespace Creakhall {

class KitchenMonsterEye {
 public:
  // With `keepsDepth` the pupil moves across the eye only, however the eye is turned.
  KitchenMonsterEye(engine::Ref<engine::SceneObject> eyePivot, engine::Ref<engine::SceneObject> pupil_,
                    float maxOffset, float speed_, bool keepsDepth);
  void Update(const engine::Vector3& lookAtPosition, bool haveTarget);

 private:
  engine::Ref<engine::SceneObject> eyePivot, pupil_;
  float maxOffset, speed_;
  bool keepsDepth_;
  engine::Vector3 origPupilLocalPos_, currentLocalOffset_;
};

}  // namespace Creakhall
