#pragma once
// The shape machine's panel leans towards the control that a finger holds. Its rice button blinks when the
// machine is asked to work without food, and a flag beside the nose cuts off what hangs there.
#include "modules/Rollmira/shaping/ShapePanelControls.h"
#include "toolkit/loop/SubComponent.h"

namespace Rollmira {

class RiceButton final : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { Light(true); }
  void Tick() override;
  void Prompt() { isPromptingDetector_ = true; }  // in every frame in which it shall blink

 private:
  void Light(bool on);
  engine::Ref<engine::SceneObject> litLook, unlitLook;
  std::vector<float> promptingInterval{0.25f, 0.25f};
  size_t promptingCount_ = 0;
  float promptingTimer_ = -1;
  bool isPromptingDetector_ = false, isPrompting_ = false, isTurnedOn_ = false;
};

class ShapeMachineControlPanel final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(riceButton); }
  void Setup() override;
  void Tick() override;
  RiceButton riceButton;

 private:
  using Control = engine::Ref<ShapeToolGUI>;
  engine::Vector3 TouchToPosition(const Toolkit::STTouch& touch) const;
  bool FindTouched();
  void LeanBack();
  void Lean(float angle);
  std::vector<Control> panelControls;
  engine::Ref<engine::SceneObject> vibrationGroup;
  engine::Quaternion vibrationStartRot_;
  Control touchedPanel_;
  engine::Vector3 touchStart_;
  float lean_ = 0, pressTime_ = -1, releaseTime_ = -1, strength_ = 0;
};

class ShapePanelFlagButton final : public ShapeToolGUI {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  bool IsInterestedInTouch(const STTouch& touch) const override;
  void OnTouchStart(STTouch& touch) override;
  void Show() { Turn(true); }
  void Hide() { Turn(false); }
  bool IsShowing() const { return isShowing_; }

 private:
  void Turn(bool show);
  engine::Ref<engine::SceneObject> rotationPivot;
  engine::Vector3 hideRotation{0, 0, -80}, actionRotationOffset;
  engine::Curve showCurve, hideCurve, actionCurve;
  engine::Quaternion hidden_, shown_, start_, rotation_;
  float time_ = -1, actionTime_ = -1;
  bool isShowing_ = false;
};

}  // namespace Rollmira
