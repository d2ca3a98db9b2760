#pragma once
// A button of the clinic: it appears, gives way, and acts when the finger lifts over it.
#include "engine/animation/Animation.h"
#include "modules/Critterdoc/gui/GUI_Element.h"
#include "modules/Critterdoc/sounds/Sounds.h"

namespace Critterdoc {

class GUI_Button_Abstract : public GUI_Element {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void UpdateScreenPosFromWorld() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;
  virtual void NotifyTouchFinish() = 0;  // what the button does
  virtual void NotifyTouchBegin() {}
  engine::Ref<engine::AudioSource> MyAudio;

 private:
  bool Ignores() const;
  bool Show(const engine::Ref<engine::AnimationClip>& clip);
  bool IsOver(const VTouch& touch) const;
  void RestoreButtonAnimState();
  bool DeferNotify = true;  // acts when the clip of the release has begun to show
  float ButtonAnimationCrossfadeTime = 0.15f;
  engine::Ref<engine::AudioClip> AppearSound, TouchSound, ReleaseSound;
  engine::Ref<engine::Animation> MyAnimationComponent;
  engine::Ref<engine::AnimationClip> ButtonAppearClip, ButtonIdleClip, TouchBeginClip, TouchFinishClip,
      TouchCancelClip;
  float activateDelay = 0;  // seconds without a reaction
  double activeFrom_ = 0;
  bool busy_ = false;
};

}  // namespace Critterdoc
