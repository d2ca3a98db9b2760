/*
 * Changes a value of a canvas object evenly over time, one step a frame. Each public function
 * takes the present value as the start and gives Move a setter and a mixing function; Move is the
 * routine that does the work. The start is read when the function is called, so the object must
 * exist then, though it may vanish later.
 */
#include "framework/parents/screens/widgets/StoreEaseUtils.h"

#include "engine/core/Time.h"

using namespace engine;

namespace MirelStore {

// The first frame shows the start; the end is set exactly.
template <class Value, class Target>
static Routine Move(Ref<Target> target, Value start, Value end, float duration,
                    void (*set)(Target&, const Value&), Value (*mix)(const Value&, const Value&, float)) {
  // A duration of zero skips the loop, so nothing is divided by zero and the end is set at once.
  for (float elapsed = 0; elapsed < duration; elapsed += Time::DeltaTime()) {
    // The target can be destroyed between two frames.
    if (!target) co_return;
    set(*target, mix(start, end, Clamp01(elapsed / duration)));
    co_await NextFrame();
  }
  if (target) set(*target, end);
}

template <class Value>
static Value Mix(const Value& from, const Value& to, float share) {
  // From 0.2 to 1 with a share of 0.25 this gives 0.4.
  return from + (to - from) * share;
}

Routine StoreEaseUtils::LinearAlphaTransitionRoutine(Ref<CanvasGroup> group, float endAlpha, float duration) {
  // The types are spelled out because a lambda doesn't match a function pointer while they are
  // being deduced.
  return Move<float, CanvasGroup>(
      group, group->Alpha(), endAlpha, duration,
      [](CanvasGroup& g, const float& alpha) { g.SetAlpha(alpha); }, &Mix<float>);
}

Routine StoreEaseUtils::LinearAnchorTransitionRoutine(Rectangle rectangle, Vector2 endPosition,
                                                      float duration) {
  return Move<Vector2, RectTransform>(
      rectangle, rectangle->AnchoredPosition(), endPosition, duration,
      [](RectTransform& r, const Vector2& place) { r.SetAnchoredPosition(place); }, &Mix<Vector2>);
}

Routine StoreEaseUtils::LinearTopTransitionRoutine(Rectangle rectangle, Vector2 endTop, float duration) {
  return Move<Vector2, RectTransform>(
      rectangle, rectangle->OffsetMax(), endTop, duration,
      [](RectTransform& r, const Vector2& top) { r.SetOffsetMax(top); }, &Mix<Vector2>);
}

Routine StoreEaseUtils::LinearRotationRoutine(Rectangle rectangle, Vector3 degrees, float duration) {
  return Move<Quaternion, RectTransform>(
      rectangle, rectangle->Owner().LocalRotation(), Quaternion::Euler(degrees), duration,
      [](RectTransform& r, const Quaternion& turn) { r.Owner().SetLocalRotation(turn); },
      [](const Quaternion& from, const Quaternion& to, float share) { return Lerp(from, to, share); });
}

}  // namespace MirelStore
