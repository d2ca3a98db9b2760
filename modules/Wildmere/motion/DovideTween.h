#pragma once
// DovideTween runs tweens: each calls back once a frame with how far it is, and once more with exactly 1 at
// its end. Nobody stops one: who may start a second one ignores the calls of the first.
//
//   DovideTween::Start({this, &Popup::PopInUpdate}, 0.2f, PopInCurve, delay);
#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "modules/Wildmere/motion/Ease.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class DovideTween final : public Toolkit::SingleBehaviour<DovideTween> {
 public:
  // True: the second call comes at the end of the same frame, else at the end of the next one.
  using TweenUpdate = engine::Delegate<bool(float)>;
  void StartTween(const TweenUpdate& update, float duration, const engine::Curve& curve, float delay);
  void StartTween(const TweenUpdate& update, float duration, EaseDelegate ease);
  void StartTween(const TweenUpdate& update, float duration);

  // With the scene's tween runner; without one, at once.
  template <class... Way>
  static void Start(const TweenUpdate& update, float duration, const Way&... way) {
    if (Instance())
      Instance()->StartTween(update, duration, way...);
    else
      update(1);
  }

 private:
  using Progress = engine::Delegate<float(float)>;  // of the time that has passed
  static engine::Routine Run(TweenUpdate update, float duration, Progress progress, float delay);
};

}  // namespace Wildmere
