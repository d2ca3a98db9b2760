#include "modules/Wildmere/animals/AnimalFade.h"

#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;

namespace Wildmere {

void AnimalFade::Begin(float duration, float delay, const Curve& curve) {
  Show(curve.Evaluate(0));
  Toolkit::Tweens::Of(Owner()).Run(
      {.name = "fade", .seconds = duration, .delay = delay, .easing = Easing::kLinear},
      {this, [this, curve](float share) { Show(curve.Evaluate(share)); }});
}
void AnimalFade::FadeIn(float duration) { Begin(duration, 1, FadeInCurve); }
void AnimalFade::FadeOut(float duration) { Begin(duration, 0, FadeOutCurve); }
void AnimalFade::Finish() {
  Toolkit::Tweens::Of(Owner()).Stop("fade");
  Show(1);
}

void AnimalFade::Show(float shown) { Get<AnimalGameObject>()->SetFade(shown); }

}  // namespace Wildmere
