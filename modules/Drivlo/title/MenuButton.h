#pragma once
// A flat button that grows when it comes, shrinks or spins away, and swells under a finger.
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class BoxCollider3D;
}

namespace Drivlo {

class QVMenuButton final : public engine::Component {
 public:
  enum class MenuButtonType { BackToSelectCharacter = 0, BackToIntro = 1, BackToTheFuture = 2 };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  void AnimateAppear();
  void AnimateDisappear(bool wantsDeactivation);
  void InitialDisable();
  void AnimateButtonPress();  // BackToIntro leaves the toy
  void AnimateButtonRelease();
  bool Leaves() const { return menuButtonType == MenuButtonType::BackToIntro; }

 private:
  void ScaleTo(const engine::Vector3& target);

  MenuButtonType menuButtonType = MenuButtonType::BackToSelectCharacter;
  engine::Ref<engine::BoxCollider3D> boxCollider;
  bool bRotateOnPress = false;
  engine::Vector3 standardScale_{1, 1, 1}, pressedScale_, fadedScale_{0.01f, 0.01f, 0.01f}, startScale_,
      targetScale_;
  engine::Quaternion standardRotation_;
  double scaleChangeTime_ = 0;
  float scaleChangeDuration_ = 0.175f, scaleChangeAppearDuration_ = 0.07f, scaleChangeAwayDuration_ = 0.175f;
  bool wantsDeactivationAfterDisappearing_ = false, rotateNow_ = false;
  float curRotate_ = 0;  // degrees a second
};

}  // namespace Drivlo
