#pragma once
// A button that also turns: what is held leans while a finger is on it, and something on it spins once after
// each press.
#include "toolkit/buttons/UiAnimationCurveButton.h"

namespace Toolkit {

class SASource;

class UiAnimationCurveRotationButton final : public UiAnimationCurveButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  using UiAnimationCurveButton::Release;
  void Release(bool playAnimation = false) override;
  void Tick() override;

 private:
  using Source = engine::Ref<SASource>;
  void Lean();
  void Spin();
  engine::Ref<SALoop> pressedLoopSound, rotationLoopSound;
  engine::Ref<SAEffect> rotationLoopStopSound;
  engine::Curve rotationCurve = engine::Curve::Linear(0, 1);  // of the spin
  // Degrees. The loop is added when the first one is over.
  engine::Curve pressRotationCurve, pressRotationLoopCurve;
  engine::Curve releaseOutRotationCurve = engine::Curve::Linear(1, 0);  // times the angle that it had
  engine::Ref<engine::SceneObject> pressRotationTarget, spinTarget;
  engine::Vector3 heldAt_;  // as it stands when nobody holds it
  engine::Quaternion spinsFrom_;
  float pressTime_ = -1, loopTime_ = 0, leaveTime_ = -1, angle_ = 0, spinTime_ = -1;
  bool hasStopped_ = false;
  Source pressed_, spinning_;
};

}  // namespace Toolkit
