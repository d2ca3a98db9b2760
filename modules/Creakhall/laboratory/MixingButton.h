#pragma once
// The two buttons beside the flask: one pumps its mix into a balloon, one throws it away and has a lid. Once
// pressed they stay down until the flask is empty.
#include "engine/animation/Curve.h"
#include "engine/physics3d/Collider3D.h"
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
  bool IsPressed() const { return _isPressed; }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void SetPressed(bool pressed);
  void SetCaseIsOpen(bool isOpen);
  void DrainFlask(float seconds);
  void MoveCase(float seconds);
  float Pulsate(float seconds);

  ButtonType buttonType = ButtonType::LABMIXER;
  engine::Ref<engine::SceneObject> buttonTransform, caseTransform;  // the lid: none, it is always open
  engine::Ref<engine::Collider3D> buttonCollider;
  engine::Ref<LiquidFillable> targetToFill;
  std::vector<LabFlaskParticleReaction> flaskEffectReaction;
  engine::Curve emptyFlaskCurve{"0:0 0.25:0 0.5:0.65"},
      pulsateOffsetCurve{"0:0 0.2:0.12 0.4:0 0.55:0.06 0.7:0 1.4:0 loop"};
  float depth = 0.16f;

  engine::Ref<STTouch> _touch;
  engine::Vector3 _originalPosition;
  bool _isPressed = false, _isCaseOpen = false;
  float _pressTime = 0, _down = 0, _caseAngle = 0, _autoCloseTimer = 0, _pulsateTime = 0, _pulsateWeight = 0;
};
inline std::span<const engine::EnumName> EnumNames(MixingButton::ButtonType) {
  static constexpr engine::EnumName names[] = {{"LABMIXER", 0}, {"LABCLEARMIX", 1}};
  return names;
}

}  // namespace Creakhall
