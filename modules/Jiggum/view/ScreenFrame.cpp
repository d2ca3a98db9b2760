/*
 * Draws a band along the inside of each edge of the view, with lighter stripes running round it if
 * wanted. Tick eases the thickness in or out and moves the stripes, and Paint only reads that
 * state.
 */
#include "modules/Jiggum/view/ScreenFrame.h"

#include <algorithm>
#include <cmath>

#include "toolkit/pictures/FlatPainter.h"

using namespace engine;

namespace Jiggum {

static constexpr float kWidth = 0.011f, kPhotoWidth = 0.02f;  // shares of the view's height

void ScreenFrame::Tick(float seconds) {
  // The clamp prevents overshoot: a frame of 0.05 seconds or more arrives at once.
  shown_ += ((hidden_ ? 0.0f : 1.0f) - shown_) * Clamp01(seconds * 20);
  // One unit is a whole stripe period, so the wrap from 1 to 0 can't be seen.
  shift_ = std::fmod(shift_ + seconds * 0.8f, 1);
}

// It closes in from outside.
void ScreenFrame::Paint(Mesh& mesh, const Rect& view) const {
  // At shown_ 0 the stripe step would be 0 too, and the loop below would never advance.
  if (shown_ < 0.02f) return;
  Pictures::FlatPainter painter(mesh);
  const float width = view.height * (striped_ ? kWidth : kPhotoWidth) * shown_, stripe = width * 5;
  const Color light = Lerp(color_, {1, 1, 1, 1}, 0.5f);
  const Vector2 low{view.x, view.y}, high{view.XMax(), view.YMax()};
  const Vector2 corners[] = {low, {low.x, high.y}, high, {high.x, low.y}, low};
  for (int side = 0; side < 4; ++side) {
    const Vector2 from = corners[side], way = (corners[side + 1] - from).Normalized();
    // This is the way turned to the right, which points into the view only because the corners run
    // clockwise from the lower left.
    const Vector2 inward{way.y * width, -way.x * width};
    const float end = (corners[side + 1] - from).Length();
    auto band = [&](float a, float b, const Color& tone) {
      a = std::clamp(a, 0.0f, end);
      b = std::clamp(b, 0.0f, end);
      painter.Triangle(from + way * a, from + way * b, from + way * b + inward, tone);
      painter.Triangle(from + way * a, from + way * b + inward, from + way * a + inward, tone);
    };
    band(0, end, color_);
    // Starts up to one period before the corner, so that a stripe can slide in. band cuts off what
    // lies outside the edge.
    for (float at = (shift_ - 1) * stripe; striped_ && at < end; at += stripe)
      band(at, at + stripe / 2, light);
  }
}

}  // namespace Jiggum
