#pragma once
// Clips that answer a finger: one when it comes, one when it lifts, one when it is lost.
#include "engine/animation/Animation.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

struct VTouch;

class AnimateOnPress : public LightComponentBase {
 public:
  using Clip = engine::Ref<engine::AnimationClip>;
  using AnimateDelegate = engine::Delegate<void(float)>;  // seconds
  AnimateOnPress(engine::SceneObject* transform, engine::Animation* myAnimation, Clip beginClip,
                 Clip finishClip, Clip cancelClip);

  AnimateDelegate BeginAnimateStart, BeginAnimateEnd, FinishAnimateStart, FinishAnimateEnd,
      CancelAnimateStart, CancelAnimateEnd;
  void OnPick(VTouch*) { Play(begin_, BeginAnimateStart); }
  void OnFinish(VTouch*) { Play(finish_, FinishAnimateStart); }
  void OnCancel(VTouch*) { Play(cancel_, CancelAnimateStart); }
  // The owner runs them, with the seconds that it was told.
  engine::Routine OnPickDelayed(float animateTime) { return Tell(BeginAnimateEnd, animateTime); }
  engine::Routine OnFinishDelayed(float animateTime) { return Tell(FinishAnimateEnd, animateTime); }
  engine::Routine OnCancelDelayed(float animateTime) { return Tell(CancelAnimateEnd, animateTime); }
  void RestoreAnimState();  // as the last of the clips leaves it

 private:
  void Play(const Clip& clip, const AnimateDelegate& told);
  static engine::Routine Tell(const AnimateDelegate& told, float seconds);
  engine::Ref<engine::Animation> animation_;
  Clip begin_, finish_, cancel_;
};

}  // namespace Hushwick
