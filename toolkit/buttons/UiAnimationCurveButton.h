#pragma once
// A button that grows under the finger, pops up when it appears, shrinks away when it was pressed, and has
// sounds.
#include "toolkit/buttons/ButtonScale.h"
#include "toolkit/buttons/UiButton.h"
#include "toolkit/sound/SABase.h"

namespace Toolkit {

class UiAnimationCurveButton : public UiButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  using UiButton::Press;
  using UiButton::Release;
  // While it goes away, nobody presses it again.
  void Press(bool playAnimation = false) override;
  void Release(bool playAnimation = false) override;
  void OnIn() override;
  void OnOut() override;
  void Hide(bool playAnimation = false) override;
  bool DoHint() override;

  void Appear();
  void AppearDelayed(float delayTime);  // unless it is removed or hidden before
  // With overrideRemoveByPress, one that has only just begun to go since it was pressed goes as if it hadn't
  // been.
  void Remove(bool overrideRemoveByPress = false);
  bool IsEnabled() const { return ccCollider ? ccCollider->Enabled() : enabled_; }
  UiButtonMode GetMode() const { return scale.Mode(); }
  void SetNormalizedIdleTimeDelta(float shareOfTheCurve);  // a frame, in place of the clock
  void RestartIdling() { scale.RestartIdling(); }

 protected:
  ButtonScale scale;
  engine::Ref<SAEffect> inSound, outSound, pressSound, appearSound, hintSound;
  float pan = 0;
  float overrideRemoveByPressTimeLimit = 0;          // a share of the time that it takes
  engine::Ref<engine::SceneObject> buttonTransform;  // what is scaled; none: what is drawn
  engine::Ref<engine::SceneObject>
      _buttonSceneObject;  // what is switched off while it is away; none: the same

 private:
  void SetTouchable(bool touchable);
  int PlaySound(const engine::Ref<SAEffect>& sound) const;  // its play id; -1 when nothing is heard
  void StopSound();
  engine::Vector3 initialScale_;
  float idleDelta_ = -1;
  int soundId_ = -1;      // of the last in or out sound
  bool enabled_ = false;  // of a button without a collider
};

}  // namespace Toolkit
