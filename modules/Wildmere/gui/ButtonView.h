#pragma once
// What a button looks like when it is pressed or selected, and how it comes and goes.
#include "engine/animation/Curve.h"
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
  const Vector3& RestPosition() const { return button->Selected ? selectedPosition : normalPosition; }
  void React();
  void Advance(float seconds);
  void SlideOn(float seconds);

  float PressedAnimationDuration = 0.5f;     // the way back lasts three quarters of it
  float HidePosition = 1, ShowPosition = 0;  // below and above its place, in units of its height
  float PressedDisplacement = -0.1f, SelectedDisplacement = 0.1f;
  float PressedScale = 1;
  bool IgnoreAnimations = false;
  engine::Ref<Button> button;
  engine::Curve currentCurve;
  Vector3 normalPosition, hidePosition, pressedPosition, selectedPosition, targetPosition, originalPosition;
  float animationDuration = 1, animationTime = 0, pressedLerp = 0, normalScale = 1;
  bool started = false, pressed = false, released = false, introOutroFlag = false;
};

}  // namespace Wildmere
