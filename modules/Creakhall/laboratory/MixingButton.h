#pragma once
// The two buttons beside the flask: one pumps its mix into a balloon, one throws it away and has a lid. Once
// pressed they stay down until the flask is empty.
#include "engine/animation/Curve.h"
#include "engine/physics3d/Joints3D.h"
#include "modules/Creakhall/laboratory/LiquidContainer.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class MixingButton : public Toolkit::MasterBehaviour {
 public:
  enum class ButtonType { LABMIXER, LABCLEARMIX };
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  bool IsPressed() const { return isPressed_; }
  bool IsCaseOpen() const { return !caseTransform || isCaseOpen_; }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool IsInterestedInTouch(const STTouch& touch) const;
  void SetPressed(bool pressed);
  void SetCaseIsOpen(bool isOpen);
  void DrainFlask(float seconds);
  LiquidContainer::DisappearDirectionEnum LiquidDisappearDirection() const {
    using enum LiquidContainer::DisappearDirectionEnum;
    return buttonType == ButtonType::LABMIXER ? Downwards : Upwards;
  }
  void ShakeFlask(float seconds);
  void TurnArrow(float seconds);
  void MoveCase(float seconds);
  float Pulsate(float seconds);

  ButtonType buttonType = ButtonType::LABMIXER;
  engine::Ref<engine::SceneObject> buttonTransform, arrowTransform, caseTransform;  // the last two: or none
  engine::Ref<engine::Collider3D> buttonCollider;
  engine::Ref<LiquidFillable> targetToFill;
  engine::Ref<engine::SpringJoint3D> mixerJoint;  // takes hold of the flask and shakes it
  std::vector<LabFlaskParticleReaction> flaskEffectReaction;
  // Over the seconds since it was pressed or released, or since the lid began to move.
  engine::Curve pressCurve{"0:0 0.08:1.15 0.16:1"}, releaseCurve{"0:1 0.1:-0.25 0.2:0.1 0.3:0"},
      arrowPressedRotationCurve{"0:0 0.15:25 0.45:-380 0.6:-360 loop"},
      emptyFlaskCurve{"0:0 0.25:0 0.5:0.65"}, caseOpenCurve{"0:0 0.25:1.1 0.35:0.96 0.45:1"},
      caseCloseCurve{"0:0 0.2:1 0.27:0.93 0.34:1"},
      pulsateOffsetCurve{"0:0 0.2:0.12 0.4:0 0.55:0.06 0.7:0 1.4:0 loop"};
  float depth = 0.16f, openAngle = 105;

  engine::Ref<STTouch> touch_;
  engine::Vector3 originalPosition_, originalMixerPosition_;
  engine::Quaternion arrowOriginalRotation_, arrowAnimationRotation_;
  bool isPressed_ = false, isCaseOpen_ = false, isInMixingPosition_ = false;
  float animationTime_ = 10, caseAnimationTime_ = 10, autoCloseTimer_ = 0;
  float pulsateAnimationTime_ = 0, pulsateWeight_ = 0;
};

}  // namespace Creakhall
