/*
 * Runs tweens as routines: after an optional delay, each frame's elapsed time becomes progress for
 * the callback.
 */
#include "modules/Wildmere/motion/DovideTween.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Wildmere {

Routine DovideTween::Run(TweenUpdate update, float duration, Progress progress, float delay) {
  if (delay != 0) co_await Seconds(delay);
  // A duration of 0 skips the loop, so the progress functions never divide by it.
  for (float t = 0; t < duration; t += Time::DeltaTime()) {
    if (!update(progress(t))) co_await NextFrame();
    co_await EndOfFrame();
  }
  // Curves need not end on 1, so callbacks that test for progress == 1 depend on this call.
  update(1);
}

void DovideTween::StartTween(const TweenUpdate& update, float duration, const Curve& curve, float delay) {
  StartRoutine(Run(
      update, duration, [curve, duration](float t) { return curve(t / duration); }, delay));
}
void DovideTween::StartTween(const TweenUpdate& update, float duration, EaseDelegate ease) {
  StartRoutine(Run(
      update, duration, [ease, duration](float t) { return ease(t, 0, 1, duration); }, 0));
}
void DovideTween::StartTween(const TweenUpdate& update, float duration) {
  StartTween(update, duration, &Ease::Linear);
}

}  // namespace Wildmere
