/*
 * Fades groups of pictures by running one named routine that moves a CanvasGroup's alpha frame by
 * frame. FadeWidget builds on the same fade and also switches whether its group catches touches.
 */
#include "modules/Gizmoro/spare/Fades.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/ui/CanvasGroup.h"

using namespace engine;

namespace Gizmoro {

void FadeInCanvas::Fields(FieldVisitor& f) {
  f("_canvasGroup", _canvasGroup);
  f.Operation("FadeIn", this, &FadeInCanvas::FadeIn);
  f.Operation("FadeOut", this, &FadeInCanvas::FadeOut);
}

void FadeInCanvas::StartFade(float from, float to, float speed) {
  if (!_canvasGroup) _canvasGroup = Get<CanvasGroup>();
  if (!_canvasGroup) _canvasGroup = Owner().Add<CanvasGroup>();
  StopRoutine("Fade");
  _canvasGroup->SetAlpha(from);
  StartRoutine(Fade(from, to, speed), "Fade");
}

Routine FadeInCanvas::Fade(float from, float to, float speed) {
  // MoveTowards stops exactly at the goal, so != is enough to end the loop; at speed 4 a full fade
  // takes a quarter of a second.
  for (float alpha = from; alpha != to;) {
    co_await EndOfFrame();
    alpha = MoveTowards(alpha, to, speed * Time::DeltaTime());
    _canvasGroup->SetAlpha(alpha);
  }
  if (to == 0 && sleepsWhenGone_) Owner().SetActive(false);
}

void FadeWidget::Fields(FieldVisitor& f) {
  f("_canvasGroup", _canvasGroup);
  // The base's methods of these names aren't virtual, so FadeWidget's own are bound here.
  f.Operation("FadeIn", this, &FadeWidget::FadeIn);
  f.Operation("FadeOut", this, &FadeWidget::FadeOut);
}
void FadeWidget::FadeIn() {
  // Goes first, as it finds or adds the group the next line uses.
  StartFade(0, 1, 4);
  _canvasGroup->SetBlocksRaycasts(true);
}
void FadeWidget::FadeOut() {
  if (!Owner().IsActive()) return;
  StartFade(1, 0, 2);
  _canvasGroup->SetBlocksRaycasts(false);
}

}  // namespace Gizmoro
