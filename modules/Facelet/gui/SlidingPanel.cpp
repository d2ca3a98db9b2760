/*
 * Slides a panel between its place in the scene and a spot away from it, and deactivates it when
 * it has left. In and Out only record the wanted side and start Run, so repeating a call changes
 * nothing.
 */
#include "modules/Facelet/gui/SlidingPanel.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace Facelet {

void SlidingPanel::Fields(FieldVisitor& f) { f("away", away); }

void SlidingPanel::OnCreate() {
  RectTransform& rect = *RectTransform::Of(&Owner());
  place_ = rect.AnchoredPosition();
  rect.SetAnchoredPosition(place_ + away);
  CallAfter(0.01f, [this] {
    if (!isIn_) Owner().SetActive(false);  // its strips have been laid out by then
  });
}

void SlidingPanel::In(const Slide& slide) { Go(true, slide); }
void SlidingPanel::Out(const Slide& slide) { Go(false, slide); }

void SlidingPanel::Go(bool in, const Slide& slide) {
  // A panel starts as out, so an Out before the first In ends here.
  if (std::exchange(isIn_, in) == in) return;
  Owner().SetActive(true);
  StartRoutine(Run(in ? place_ : place_ + away, in, slide), "slide");
}

// The slide is copied because the caller's may be gone after the delay. The start is read only
// then, so a panel turned round halfway moves on from where it stands.
Routine SlidingPanel::Run(Vector2 to, bool in, Slide slide) {
  co_await Seconds(slide.delay);
  RectTransform& rect = *RectTransform::Of(&Owner());
  Vector2 from = rect.AnchoredPosition();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / slide.duration);
    rect.SetAnchoredPosition(from + (to - from) * Ease(slide.easing, slide.side, t));
  }
  if (!in) Owner().SetActive(false);
}

}  // namespace Facelet
