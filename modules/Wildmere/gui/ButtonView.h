#pragma once
// What a button looks like when it is pressed or selected, and how it comes and goes.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"
#include "modules/Wildmere/gui/Button.h"

namespace Wildmere {

class ButtonView final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { Start(); }
  void OnFrame() override;
  bool FinishedAnimating() const;
  void Show(float duration);
  void Hide(float duration);

 private:
  void Start();
  void Slide(const Vector3& to, float duration, const engine::Curve& curve);
  void MoveTo(const Vector3& target, float duration);
  const Vector3& RestPosition() const { return button_->Selected ? selectedPosition_ : normalPosition_; }
  void React();
  void Advance(float seconds);
  void SlideOn(float seconds);
  void ColorPlate(float seconds);

  float PressedAnimationDuration = 0.5f;     // the way back lasts three quarters of it
  float HidePosition = 1, ShowPosition = 0;  // below and above its place, in units of its height
  float PressedDisplacement = -0.1f, SelectedDisplacement = 0.1f;
  float PressedScale = 1;
  bool IgnoreAnimations = false;
  engine::Ref<engine::SpriteRenderer> plate;
  engine::Color selectedColor{1, 1, 1, 1}, normalColor_{1, 1, 1, 1};  // of the plate
  engine::Ref<Button> button_;
  engine::Curve currentCurve_;
  Vector3 normalPosition_, hidePosition_, pressedPosition_, selectedPosition_, targetPosition_,
      originalPosition_;
  float animationDuration_ = 1, animationTime_ = 0, pressedLerp_ = 0, normalScale_ = 1, selectedLerp_ = 0;
  bool started_ = false, pressed_ = false, released_ = false, introOutroFlag_ = false;
};

}  // namespace Wildmere
