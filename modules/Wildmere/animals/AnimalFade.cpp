/*
 * Drives how much of an animal is shown through tweens and passes each value to
 * AnimalGameObject::SetFade. Both directions share fadeIn_, which is set before the tween starts.
 */
#include "modules/Wildmere/animals/AnimalFade.h"

#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/motion/DovideTween.h"

using namespace engine;

namespace Wildmere {

void AnimalFade::FadeIn(float duration) {
  fadeIn_ = true;
  // Hidden at once, or it would be seen in full before the delayed tween begins.
  Show(0);
  DovideTween::Start({this, &AnimalFade::InUpdate}, duration, FadeInCurve, 1.0f);
}
void AnimalFade::FadeOut(float duration) {
  fadeIn_ = false;
  DovideTween::Start({this, &AnimalFade::OutUpdate}, duration, FadeOutCurve, 0.0f);
}

// A fade that was overtaken by another one says nothing more.
bool AnimalFade::InUpdate(float progress) {
  if (fadeIn_) Show(progress);
  return false;
}
bool AnimalFade::OutUpdate(float progress) {
  if (!fadeIn_) Show(progress == 1 ? 0 : progress);
  return false;
}
void AnimalFade::Show(float shown) { Get<AnimalGameObject>()->SetFade(shown); }

}  // namespace Wildmere
