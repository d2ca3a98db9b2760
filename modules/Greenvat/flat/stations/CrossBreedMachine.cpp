/*
 * Shows the work of the machine as a function of the time since Start: juice rises in two glasses,
 * drains, and travels through the pipe in lumps. Start sets that clock to 0 and Tick moves it on,
 * so the juice and the pipe need no state of their own. The screen has a separate clock, shown_,
 * whose pace follows effort_ and which Start leaves alone. Before the first Start the clock stands
 * long past the end, and neither juice nor lumps are painted.
 */
#include "modules/Greenvat/flat/stations/CrossBreedMachine.h"

#include <algorithm>

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kLeftGlass = -4.1f, kRightGlass = -0.9f, kBottom = -1.82f, kRound = 1.2f,
                       kHalfWidth = 1.28f, kFull = 3.7f;
// The juice rises from 0.15 to 1.55 seconds, when the first lumps set off, and drains from 1.7 to
// 2.6.
static constexpr float kRise = 1.4f, kDrain = 1.7f, kEmpty = 2.6f, kFirstLump = 1.55f, kLumpStep = 0.13f,
                       kLumpTime = 0.85f;
static constexpr int kLumps = 7;
static constexpr Color kScreen{0.13f, 0.24f, 0.25f, 1}, kRim{0.79f, 0.43f, 0.09f, 1},
    kRay{0.61f, 0.95f, 0.6f, 1}, kWhite{1, 1, 1, 1};

void CrossBreedMachine::Tick(float seconds, bool isWorking) {
  time_ += seconds;
  effort_ = Lerp(effort_, isWorking ? 1 : 0, seconds * 4);
  // The screen's clock runs at 3 a second at rest and at 17 in full work.
  shown_ += seconds * (3 + 14 * effort_);
}

float CrossBreedMachine::Level() const {
  return SmoothStep(0, 1, (time_ - 0.15f) / kRise) *
         (1 - SmoothStep(0, 1, (time_ - kDrain) / (kEmpty - kDrain)));
}

// In layers, each as wide as the glass is there.
void CrossBreedMachine::PaintGlass(PlantPainter& painter, float middle, const Color& juice) const {
  static constexpr int kLayers = 26;
  const float top = kBottom + kFull * Level();
  auto widthAt = [](float y) {
    // Below kBottom + kRound the edge follows a circle: at the very bottom the half width is 1.28
    // - 1.2 = 0.08, and from 1.2 higher up it is the full 1.28.
    const float below = std::max(0.0f, kBottom + kRound - y);
    return kHalfWidth - kRound + std::sqrt(std::max(0.0f, kRound * kRound - below * below));
  };
  auto wave = [&](float side) { return 0.12f * std::sin(time_ * 9 + side * 2 + middle); };
  for (int i = 0; i < kLayers; ++i) {
    // Only the upper edge of the top layer sloshes. The layers below share their edges exactly, so
    // no gaps open between them.
    const float low = Lerp(kBottom, top, static_cast<float>(i) / kLayers),
                high = Lerp(kBottom, top, static_cast<float>(i + 1) / kLayers), wide = widthAt(low),
                wider = widthAt(high), slosh = i + 1 == kLayers ? 1.0f : 0.0f;
    const Vector2 a(middle - wide, low), b(middle + wide, low), c(middle + wider, high + slosh * wave(1)),
        d(middle - wider, high + slosh * wave(-1));
    painter.Triangle(a, b, c, juice);
    painter.Triangle(a, c, d, juice);
  }
  for (int i = 0; i < 9; ++i) {
    // Each bubble has its own pace and head start, and begins again at the bottom when it has
    // reached the surface.
    const float each = static_cast<float>(i), way = Repeat(time_ * (0.7f + 0.09f * each) + each * 0.37f, 1),
                size = 0.06f + 0.025f * static_cast<float>(i % 4);
    const Vector2 bubble(middle + 0.85f * std::sin(each * 2.3f) + 0.06f * std::sin(time_ * 7 + each),
                         Lerp(kBottom + 0.4f, top, way));
    painter.Spot(bubble, {size, size}, kWhite.WithAlpha(0.45f));
  }
}

void CrossBreedMachine::PaintJuice(PlantPainter& painter) const {
  if (Level() < 0.02f) return;
  painter.SetPlace({});
  PaintGlass(painter, kLeftGlass, juices_.left.WithAlpha(0.72f));
  PaintGlass(painter, kRightGlass, juices_.right.WithAlpha(0.72f));
}

// From a glass up, to the right and down into the funnel.
static Vector2 OnPipe(float glass, float way) {
  const Vector2 points[] = {{glass, 3},    {glass, 4.1f}, {glass + 0.5f, 4.32f}, {1.2f, 4.32f},
                            {2.9f, 4.25f}, {3.85f, 3.4f}, {3.93f, 1.9f}};
  // Every piece of the pipe takes a sixth of the time, however long it is, so lumps rush along the
  // top. A way of 0.5 gives 3, the point at 1.2, 4.32.
  const float at = Clamp01(way) * static_cast<float>(std::size(points) - 1);
  // At the end of the way this stays on the last piece, since the next point is read too.
  const size_t from = std::min(static_cast<size_t>(at), std::size(points) - 2);
  return Lerp(points[from], points[from + 1], at - static_cast<float>(from));
}

void CrossBreedMachine::PaintPipe(PlantPainter& painter) const {
  for (int i = 0; i < 2 * kLumps; ++i) {
    // The lumps leave left and right in turn, 0.065 seconds apart. The last one sets off at about
    // 2.4 and arrives at about 3.25 seconds.
    const float way = (time_ - kFirstLump - kLumpStep / 2 * static_cast<float>(i)) / kLumpTime;
    if (way <= 0 || way >= 1) continue;
    const bool isLeft = i % 2 == 0;
    const Color mixed = Lerp(juices_.left, juices_.right, 0.5f);
    const float size = 0.36f + 0.06f * std::sin(way * 20);
    const Vector2 at = OnPipe(isLeft ? kLeftGlass : kRightGlass, way);
    // The colour starts as that of its own glass and reaches the even mix at the funnel.
    painter.Ball(at, {size, size}, Lerp(isLeft ? juices_.left : juices_.right, mixed, way * way));
    painter.Spot(at + Vector2(-0.1f, 0.12f), {0.08f, 0.08f}, kWhite.WithAlpha(0.7f));
  }
}

void CrossBreedMachine::PaintScreen(PlantPainter& painter, Vector2 shake) const {
  const Vector2 middle = Vector2(-0.95f, -2.2f) + shake;
  painter.Box(middle, {0.98f, 0.4f}, 0.2f, kRim);
  painter.Box(middle, {0.88f, 0.31f}, 0.14f, kScreen);
  static constexpr int kPieces = 22;
  auto on = [&](int piece) {
    const float x = 2 * static_cast<float>(piece) / kPieces - 1;
    // A bump that wanders to the right and comes round again after 8 units of shown_: about every
    // 2.7 seconds at rest, and every 0.5 in full work.
    const float beat = std::exp(-18 * std::pow(Repeat(x - shown_ * 0.25f, 2) - 1, 2.0f)),
                noise = effort_ * std::sin(x * 17 + shown_ * 2);
    // The last factor is 0 at both ends, which holds the line to the middle of the screen's edges.
    return middle +
           Vector2(x * 0.76f, (0.2f * beat * std::sin(x * 9 + shown_) + 0.17f * noise) * (1 - x * x));
  };
  for (int i = 0; i < kPieces; ++i)
    painter.Limb(on(i), (on(i) + on(i + 1)) * 0.5f, on(i + 1), 0.05f, 0.05f, kRay);
}

}  // namespace Greenvat::Flat
