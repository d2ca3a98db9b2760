/*
 * Shows a flat picture at a point of the screen, and lets it grow or fall away. Both movements run
 * as named routines so that they can be stopped: a fall that went on after Show would drag the new
 * picture down and switch it off.
 */
#include "modules/Facelet/paint/Loose.h"

#include <algorithm>
#include <numbers>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace Facelet {

void Loose::Show(Vector2 position, const Ref<Texture>& picture, const Color& color, float high, bool flipX,
                 float angle) {
  StopRoutine("fall");
  Owner().SetActive(true);
  RawImage& image = *Get<RawImage>();
  image.SetTexture(picture);
  image.SetColor(color);
  // Starting at 1 with a width of -1 reads the picture from right to left, which mirrors it.
  image.SetUvRect(flipX ? Rect{1, 0, -1, 1} : Rect{0, 0, 1, 1});
  RectTransform& rect = *RectTransform::Of(&Owner());
  Vector2 here, above;
  RectTransform& screen = *RectTransform::Of(Owner().Parent());
  if (!screen.ScreenToLocal(position, nullptr, here) ||
      !screen.ScreenToLocal(position + Vector2(0, high), nullptr, above))
    return;
  // Screen pixels become local units here: if 100 pixels measure 50 units, a picture of 200 by 100
  // is shown 100 wide and 50 high.
  float size = above.y - here.y;
  rect.SetSizeDelta(
      {size * static_cast<float>(picture->Width()) / static_cast<float>(picture->Height()), size});
  Owner().SetLocalPosition(here);
  Owner().SetLocalRotation(Quaternion::Euler({0, 0, angle}));
}

void Loose::Hide() {
  StopRoutine("fall");
  StopRoutine("grow");
  Owner().SetLocalScale({1, 1, 1});
  Owner().SetActive(false);
}

// The time is a divisor in RunGrow, so it must be above zero.
void Loose::Grow(float seconds) {
  if (Owner().IsActive()) StartRoutine(RunGrow(seconds), "grow");
}
Routine Loose::RunGrow(float seconds) {
  constexpr float kFrom = 0.7f;
  for (float t = 0; t < 1; co_await NextFrame()) {
    Owner().SetLocalScale(Vector3(1, 1, 1) * Lerp(kFrom, 1, EaseInOut(Easing::kSine, t)));
    t = Clamp01(t + Time::DeltaTime() / seconds);
  }
  Owner().SetLocalScale({1, 1, 1});
}

void Loose::FallAway() {
  if (Owner().IsActive()) StartRoutine(Fall(), "fall");
}

Routine Loose::Fall() {
  constexpr float kHopHeight = 16, kDepth = 500;
  Vector3 from = Owner().LocalPosition();
  for (float t = 0; t < kHop + kFall; co_await NextFrame()) {
    t += Time::DeltaTime();
    // The hop is over at 0.15 s and keeps its 16 while the fall grows to 500, so the picture ends
    // 484 below its start.
    float hop = EaseInOut(Easing::kSine, std::min(1.f, t / kHop)),
          fall = EaseIn(Easing::kSine, Clamp01((t - kHop) / kFall));
    Owner().SetLocalPosition(from + Vector3(0, kHopHeight * hop - kDepth * fall, 0));
  }
  Owner().SetActive(false);
}

}  // namespace Facelet
