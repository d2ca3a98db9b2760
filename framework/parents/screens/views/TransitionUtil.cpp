/*
 * Moves views by writing their alpha, height and scale frame by frame. Each public function pairs
 * a duration with a look, which turns a share of the way into a state, and Play feeds it shares
 * from the elapsed time. The last look is at exactly 1, so a motion that is skipped ends in the
 * same state as one that is played.
 */
#include "framework/parents/screens/views/TransitionUtil.h"

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/parents/screens/views/View.h"

using namespace engine;

namespace MirelStore {

static constexpr float kFadeSeconds = 0.3f, kPopSeconds = 0.7f, kSlideSeconds = 0.3f;
static constexpr float kSmall = 0.7f, kSlideWay = 40;

// Shift(0.7f, 1, 0.85f) is about 0.5. The two ends must differ, as their distance is the divisor.
float TransitionUtil::Shift(float start, float end, float t) { return Clamp01((t - start) / (end - start)); }

// Writes all three each time, so a fade also takes back the height or scale that another motion
// left behind.
static void Show(View& view, float alpha, float scale = 1, float y = 0) {
  view.Group()->SetAlpha(alpha);
  view.Owner().SetLocalPosition({0, y, 0});
  view.Owner().SetLocalScale(scale);
}

static float CubicOut(float t) { return EaseOut(Easing::kCubic, t); }
static float Spring(float t) { return EaseElastic(EaseSide::kOut, t, 0.5f, 0.7f); }

// What a view looks like at a share of the way.
using Look = void (*)(View& view, float share);
static Routine Play(Ref<View> view, bool animated, float seconds, Look look) {
  for (float elapsed = 0; animated && elapsed < seconds;) {
    elapsed += Time::DeltaTime();
    look(*view, Clamp01(elapsed / seconds));
    co_await NextFrame();
    // The view may be destroyed during the wait; the reference held here notices, and the motion
    // just ends.
    if (!view) co_return;
  }
  look(*view, 1);
}

static Routine Play(View& view, bool animated, float seconds, Look look) {
  return Play(Ref<View>(&view), animated, seconds, look);
}

Routine TransitionUtil::FadeIn(View& view, bool animated) {
  return Play(view, animated, kFadeSeconds, [](View& v, float t) { Show(v, CubicOut(t)); });
}
Routine TransitionUtil::FadeOut(View& view, bool animated) {
  return Play(view, animated, kFadeSeconds, [](View& v, float t) { Show(v, 1 - CubicOut(t)); });
}
Routine TransitionUtil::PopIn(View& view, bool animated) {
  return Play(view, animated, kPopSeconds, [](View& v, float t) {
    // Fully opaque after 0.3 of the 0.7 seconds, about 0.21, while the size goes on springing.
    Show(v, CubicOut(Shift(0, 0.3f, t)), kSmall + (1 - kSmall) * Spring(t));
  });
}
Routine TransitionUtil::PopOut(View& view, bool animated) {
  return Play(view, animated, kPopSeconds, [](View& v, float t) {
    // Stays opaque for the first 0.7 of the way and fades while the spring settles at the small
    // size.
    Show(v, 1 - CubicOut(Shift(0.7f, 1, t)), 1 - (1 - kSmall) * Spring(t));
  });
}
Routine TransitionUtil::SlideIn(View& view, bool animated) {
  return Play(view, animated, kSlideSeconds, [](View& v, float t) {
    Show(v, CubicOut(Shift(0, 0.666f, t)), 1, -kSlideWay * (1 - CubicOut(t)));
  });
}
Routine TransitionUtil::SlideOut(View& view, bool animated) {
  return Play(view, animated, kSlideSeconds, [](View& v, float t) {
    // Sinks 40 units, and starts to fade after a third of the way.
    Show(v, 1 - EaseIn(Easing::kCubic, Shift(0.333f, 1, t)), 1, -kSlideWay * EaseIn(Easing::kCubic, t));
  });
}

}  // namespace MirelStore
