/*
 * Declares the pressable letters and the logo that times them. Logo registers with TouchSystem,
 * chooses the letter for a finger and ticks them all; a letter then keeps the finger through
 * touch_ and plays its own clips.
 */
#pragma once
// The toy's name: its letters pop in, sway, and can be pressed.
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/core/Fields.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

// A letter.
class LogoInteractiveObject : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { animation_ = Owner().Get<engine::Animation>(); }
  bool IsInterestedInTouch(const Toolkit::STTouch& touch, bool ignoreIfHasTouch) const;
  void OnTouchStart(Toolkit::STTouch& touch);
  void Tick();
  void PlayIdle();

 private:
  using Clip = engine::Ref<engine::AnimationClip>;
  void PlayAnimation(const Clip& clip, bool queued = false);
  void OnTouchUpdate();
  void OnTouchEnd();
  Clip onTouchDownClip, onTouchUpClip, onTouchOutClip, idleClip;
  engine::Ref<engine::Animation> animation_;
  HeldTouch touch_;
  bool isOn_ = false;  // the finger may leave it and come back
};

class Logo : public engine::Component, public ITouchReceiver {
 public:
  void OnStart() override;
  // TouchSystem keeps a plain pointer to the logo, so it has to be taken out before the logo goes.
  void OnDestroy() override { TouchSystem::RemoveTouchReceiver(*this); }
  void OnFrame() override;
  // OnFrame watches for this clip by name to learn when the letters may idle and be pressed.
  void Show() { animation_->Play("LogoIntro"); }
  void Bump();
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override { return isIdling_ && LetterAt(touch); }
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  // Lower than the play button's 7, so the button is asked first where both could take a finger.
  int GetTouchPriority() const override { return 0; }

 private:
  LogoInteractiveObject* LetterAt(const Toolkit::STTouch& touch) const;
  engine::Ref<engine::Animation> animation_;
  std::vector<engine::Ref<LogoInteractiveObject>> interactiveObjects_;
  bool hasBegun_ = false, isIdling_ = false;  // all letters have come
};

}  // namespace Greenvat
