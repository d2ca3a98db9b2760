#pragma once
// The first games begin in the attic: a lamp to switch on, a hatch that shuts behind the ghost, a hand that
// shows what to touch.
#include <memory>

#include "modules/Hushwick/game/AnimateQueued.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace Hushwick {

class RoofHatchContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("closeAnimations", closeAnimations), f("closedAnimations", closedAnimations);
  }
  void OnEnable() override;

 private:
  void Animate(float seconds);
  Animations closeAnimations, closedAnimations;
  std::unique_ptr<AnimateQueued> closeAnimator_, closedAnimator_;
};

class TutorialLampContainer : public Container {
 public:
  void OnStart() override;

 private:
  void OnRelease(VTouch* touch, bool inside);
  TouchInputParser::TouchDelegatePublic lamps_;  // what the lamp does by itself
};

class InstructionAnimatorContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;

 private:
  void Animate();
  void AnimateAfterTime();
  void Hide() { Show(false); }
  void Disable();
  void HideDuringScare();
  void AllowAgain() { duringScare_ = false; }
  void Show(bool shown);
  engine::Routine Reveal(float delay);
  float animateAfterSeconds = 10;
  Animations animations;
  engine::Ref<engine::SceneObject> mainAnimator;  // the hand waits until this is seen
  std::unique_ptr<AnimateQueued> animator_;
  bool duringScare_ = false;
};

}  // namespace Hushwick
