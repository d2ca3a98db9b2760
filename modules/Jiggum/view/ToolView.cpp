/*
 * Shows the tool in use at the place of work, either as a pen or as a winged monster. Press and
 * Tick keep the shared state of place, size, facing and lean, and both Paint methods read it. They
 * draw in the tool's own coordinates, which SetPlace maps into the world.
 */
#include "modules/Jiggum/view/ToolView.h"

#include <algorithm>
#include <cmath>

#include "modules/Jiggum/view/JellyPainter.h"

using namespace engine;

namespace Jiggum {

using namespace Tone;

static constexpr float kStays = 0.22f, kAppears = 0.22f;

void ToolView::Press(Vector2 at) {
  // A hidden or distant tool jumps to the new place and grows again from at most 0.4. A nearer one
  // keeps its place and glides there in Tick.
  if (shown_ <= 0 || (at - at_).Length() > 3) {
    at_ = at;
    shown_ = std::min(shown_, 0.4f);
  }
  Follow(at);
}

void ToolView::Tick(float seconds) {
  age_ += seconds;
  sinceBite_ += seconds;
  sinceWork_ += seconds;
  // The tool stays at full size until sinceWork_ reaches 0.22 seconds, then shrinks over another
  // 0.22.
  shown_ = MoveTowards(shown_, sinceWork_ < kStays ? 1.0f : 0.0f, seconds / kAppears);
  const Vector2 way = (target_ - at_) * Clamp01(seconds * 15);
  at_ += way;
  // Tiny steps keep the old facing, or the monster would flip to and fro at rest.
  if (std::abs(way.x) > 0.01f) facing_ = way.x < 0 ? -1.0f : 1.0f;
  // The lean follows the height gained in this frame: a step of 0.1 aims at 16 degrees, and 35 is
  // the limit.
  lean_ += (std::clamp(way.y * 160, -35.0f, 35.0f) - lean_) * Clamp01(seconds * 8);
}

// Quick at first and slow at the end, without passing 1: 0.5 gives 0.75.
float ToolView::Shown() const { return shown_ + 0.25f * std::sin(shown_ * kPi); }

// Its point is where it draws. Mixtures have stripes.
void ToolView::PaintPen(Mesh& mesh, CompoundType type, float size, float degrees) const {
  if (shown_ <= 0) return;
  ObjectBrush brush(mesh);
  brush.SetPlace([=, this](Vector2 p) { return at_ + p * (size * Shown()); });
  // The tip is the origin, and along runs from it up the pen.
  const Vector2 along = Around(52 + degrees, 1), across{-along.y, along.x};
  const Color main = JellyPainter::ColorOf(type[0]).WithAlpha(1);
  brush.Triangle(along * 0.42f + across * 0.16f, along * 0.42f - across * 0.16f, {}, Cream);
  // Has the same slope as the cream cone, so the coloured lead fits its edges.
  brush.Triangle(along * 0.15f + across * 0.057f, along * 0.15f - across * 0.057f, {}, main);
  brush.Line(along * 1.3f, along * 1.42f, 0.3f, 0.3f, Pink);
  brush.Line(along * 0.5f, along * 1.24f, 0.32f, 0.32f, main);
  // Part 0 already colours the body, so stripes begin with part 1, at 0.53 from the tip.
  for (int i = 1; i < type.FilledCount(); ++i) {
    const Vector2 at = along * (0.4f + 0.13f * static_cast<float>(i));
    brush.Line(at - across * 0.12f, at + across * 0.12f, 0.08f, 0.08f,
               JellyPainter::ColorOf(type[i]).WithAlpha(1));
  }
  // The offset is sideways in x, not across the pen, so the eyes stay level at any tilt. They
  // blink for 0.12 seconds in every 2.9.
  for (float side : {-0.1f, 0.1f})
    brush.Eye(along * 1.02f + Vector2(side, 0), 0.1f, std::fmod(age_, 2.9f) < 0.12f ? 0 : 1);
}

void ToolView::PaintMonster(Mesh& mesh, float size) const {
  if (shown_ <= 0) return;
  static constexpr Color kBody{0.72f, 0.6f, 0.98f, 1};
  ObjectBrush brush(mesh);
  const float turn = std::sin(lean_ * kDegToRad), straight = std::cos(lean_ * kDegToRad),
              bob = 0.05f * std::sin(age_ * 7);
  brush.SetPlace([=, this](Vector2 p) {
    // The lean is applied before the mirroring, so a rise lifts the front whichever way it faces.
    return at_ + Vector2((p.x * straight - p.y * turn) * facing_, p.x * turn + p.y * straight + bob) *
                     (size * Shown());
  });
  // Biting swings each jaw between 8 and 42 degrees about five times a second. Otherwise it idles
  // between 30 and 38.
  const float flap = 30 * std::sin(age_ * 26),
              open = IsBiting() ? 8 + 34 * std::abs(std::sin(sinceBite_ * 16)) : 34 + 4 * std::sin(age_ * 5);
  for (float lift : {18.0f, -12.0f})
    brush.Leaf({-0.3f, 0.16f}, 140 + lift + flap, 0.62f, 0.28f, {1, 1, 1, 0.9f});
  brush.Leaf({-0.48f, -0.1f}, 190 + flap * 0.3f, 0.34f, 0.18f, Violet);
  brush.Disc({}, {0.58f, 0.54f}, kBody);
  // Its mouth reaches to its middle.
  const Vector2 corner{-0.06f, -0.06f}, upper = corner + Around(open, 0.66f),
                                        lower = corner + Around(-open, 0.66f);
  brush.Triangle(corner, upper, lower, Ink);
  brush.Disc(corner + Vector2(0.34f, -0.14f), {0.16f, 0.08f}, Pink, -20, 12);
  for (int i = 1; i <= 3; ++i) {
    const float from = 0.12f + 0.15f * static_cast<float>(i), to = from + 0.13f, middle = (from + to) / 2;
    // Tooth tips point 16 degrees into the mouth. With the jaws at 8 degrees they pass the middle
    // line, so the two rows interlock.
    brush.Triangle(corner + Around(open, from), corner + Around(open, to), corner + Around(open - 16, middle),
                   White);
    brush.Triangle(corner + Around(-open, from), corner + Around(-open, to),
                   corner + Around(-open + 16, middle), White);
  }
  for (float x : {-0.14f, 0.2f}) {
    brush.Disc({x, 0.5f}, {0.17f, 0.17f}, kBody);
    brush.Eye({x, 0.52f}, 0.14f, IsBiting() ? 0.6f : 1);
  }
}

}  // namespace Jiggum
