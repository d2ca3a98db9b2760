/*
 * Moves and draws a sheet that comes down from the top of the view with a ring hanging below its
 * edge. Grabbing, dragging and releasing just record the finger and whether to open. Tick turns
 * that into how far the sheet is down and where the ring hangs, and Paint draws from these, so
 * Tick has to run before Paint and before the ring is tested for a hit.
 */
#include "modules/Greenvat/flat/chart/ChartOpener.h"

#include <algorithm>

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kCord = 1.25f, kFarEnough = 0.22f;
static constexpr Color kPaper{1, 0.97f, 0.87f, 1}, kWood{0.74f, 0.47f, 0.30f, 1}, kRing{1, 0.78f, 0.27f, 1},
    kCordColor{0.93f, 0.86f, 0.70f, 1};

void ChartOpener::Grab(Vector2 finger) {
  isHeld_ = true;
  opens_ = false;
  finger_ = grip_ = finger;
  sounds_.Play("Squeak", 1.3f);
}

void ChartOpener::Release(bool tapped) {
  isHeld_ = false;
  // Letting go after less than 0.22 of the height rolls it up again, unless it was a tap.
  opens_ = tapped || down_ > kFarEnough;
  sounds_.Play(opens_ ? "Thrown" : "Release", 0.8f);
}

void ChartOpener::Tick(float seconds, Vector2 middle, Vector2 half) {
  time_ += seconds;
  middle_ = middle;
  half_ = half;
  const float height = half.y * 2;
  if (isHeld_) {
    // The pull is a share of the height: 3 units down in a view 10 high ask for 0.3, and an upward
    // pull counts as 0.
    pull_ = Lerp(pull_, std::max(0.0f, (grip_.y - finger_.y) / height), seconds * 20);
    down_ = pull_;
  } else {
    pull_ = 0;
    speed_ = Lerp(speed_, opens_ ? 2.6f : -1.9f, seconds * 8);
    // The clamp makes it end at exactly 1, which IsOpen waits for.
    down_ = Clamp01(down_ + speed_ * seconds);
  }
  // It swings, and shows itself now and then.
  const float hop = std::max(0.0f, std::sin(time_ * 0.8f) - 0.93f) * 3.5f;
  // The hop is 0 except near the crest of its sine, where it lifts the ring by at most 0.07 * 3.5
  // = 0.245.
  ring_ =
      middle + Vector2(half.x - 1.9f + 0.06f * std::sin(time_ * 1.7f), half.y - kCord + hop - down_ * height);
}

void ChartOpener::Paint(PlantPainter& painter) const {
  painter.SetPlace({});
  const float top = middle_.y + half_.y, edge = top - down_ * half_.y * 2;
  if (down_ > 0.001f) {
    painter.Box({middle_.x, (top + edge) / 2 + 0.5f}, {half_.x + 1, (top - edge) / 2 + 0.5f}, 0.01f, kPaper);
    painter.Box({middle_.x, edge}, {half_.x + 1, 0.2f}, 0.1f, Darker(kWood));
    painter.Box({middle_.x, edge + 0.07f}, {half_.x + 1, 0.12f}, 0.1f, kWood);
  }
  painter.Limb({ring_.x, std::min(top + 0.2f, edge + 0.2f)}, {ring_.x, ring_.y + 0.7f},
               ring_ + Vector2(0, 0.36f), 0.08f, 0.08f, kCordColor);
  static constexpr int kPieces = 24;
  for (int i = 0; i < kPieces; ++i) {
    auto on = [&](int piece, float radius) {
      const float angle = 2 * kPi * static_cast<float>(piece) / kPieces;
      return ring_ + Vector2(std::cos(angle), std::sin(angle)) * radius;
    };
    // Pieces 0 to 5 and 18 to 23 form the right half, which is darker.
    const Color tone = i < kPieces / 4 || i >= kPieces * 3 / 4 ? Darker(kRing) : kRing;
    painter.Triangle(on(i, 0.24f), on(i, 0.42f), on(i + 1, 0.42f), tone);
    painter.Triangle(on(i, 0.24f), on(i + 1, 0.42f), on(i + 1, 0.24f), tone);
  }
}

}  // namespace Greenvat::Flat
