#pragma once
// What a figure's bones do besides its clips: on a slope its legs stay upright and its head and its tail stay
// level, and it looks at what interests it.
#include <optional>

#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "toolkit/bodies/living/OverClips.h"

namespace Toolkit {
class LivingBody;
}

namespace Wildmere {

class TerrestrialBehaviour;

class Bones final : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Bone = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnLateFrame() override;
  Bone GetRandomDrippleTransform() const;  // where water drips from
  Bone HeadBone, TopHeadBone, TailBone, MouthBone, NoseBone, ThinkBubbleBone;
  std::vector<Bone> Paws;  // front left, front right, back left, back right

 private:
  // Something to look at, from so far away.
  struct Interest {
    Vector3 at;
    float reach;
  };
  std::optional<Interest> FindInterest() const;
  void FollowSlope(float seconds);
  void LookAtInterest(float seconds);
  float WantedRotationBlend(bool swims) const;
  // Degrees on the steepest way up and down.
  Vector2 HeadBoneClamping{14, -22}, TailBoneClamping{10, -10};
  float MaxVerticalHeadRotation = 45, MaxHorizontalHeadRotation = 15;  // to the side; up and down
  static constexpr float MAX_SURFACE_ROTATION = 40;

  engine::Ref<AnimalGameObject> animal_;  // none where only the figure is shown
  engine::Ref<TerrestrialBehaviour> terrestrial_;
  engine::Ref<Toolkit::LivingBody> body_;
  Toolkit::TurnOverClips neck_, tail_;
  std::vector<Toolkit::TurnOverClips> extremities_;
  std::vector<Bone> drippleBonesList_;
  float swimingMultiplier_ = 1, runningMultiplier_ = 1, rotationBlend_ = 1, distanceBlend_ = 0,
        currentAnimationPriorityBlend_ = 1;
  Vector3 toTarget_{0, 0, 1};  // the way it looks, in its own space
};

}  // namespace Wildmere
