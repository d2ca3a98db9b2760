#pragma once
// What a figure's bones do besides its clips: on a slope its legs stay upright and its head stays level, and
// it looks at what interests it.
#include <vector>

#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "toolkit/bodies/living/OverClips.h"

namespace Toolkit {
class LivingBody;
}

namespace Wildmere {

class Bones final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  Vector3 GetRandomDripplePosition() const;  // where water drips from

 private:
  void FollowSlope(float seconds);
  void LookAtInterest(float seconds);
  engine::Vector2 HeadBoneClamping{14, -22};  // degrees of its neck on the steepest way up and down
  float MaxVerticalHeadRotation = 45, MaxHorizontalHeadRotation = 15;  // to the side; up and down

  engine::Ref<AnimalGameObject> animal_;  // none where only the figure is shown
  engine::Ref<Toolkit::LivingBody> body_;
  engine::Ref<engine::SceneObject> head_;
  Toolkit::TurnOverClips neck_;
  std::vector<Toolkit::TurnOverClips> extremities;
  std::vector<engine::Ref<engine::SceneObject>> drippleBonesList;
  float swimingMultiplier = 1, runningMultiplier = 1, rotationBlend = 1, distanceBlend = 0;
  Vector3 toTarget;  // the way it looks
};

}  // namespace Wildmere
