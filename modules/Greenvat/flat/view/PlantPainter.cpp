/*
 * Builds rounded figures out of flat triangles, with a lighter and a darker tone in place of real
 * shading. Depth follows the order of the calls: what comes later lies nearer, and MakeRoom
 * reserves a slab in that order for a solid figure. Nothing is seen until Show hands over the
 * mesh.
 */
#include "modules/Greenvat/flat/view/PlantPainter.h"

#include <algorithm>
#include <array>
#include <cmath>

using namespace engine;

namespace Greenvat::Flat {

Color Darker(const Color& color, float share) { return Lerp(color, {0.11f, 0.07f, 0.22f, color.a}, share); }

PlantPainter::PlantPainter(MeshRenderer& renderer)
    : FlatPainter(Pictures::PaintedToy::EmptyMesh(renderer)),
      mesh_(renderer.SharedMesh().Get()),
      place_(renderer.Owner().Position().z) {}

float PlantPainter::MakeRoom(float thickness) {
  // Smaller depth is nearer. At depth -1, a thickness of 0.5 moves the front to -1.5 and returns
  // -1.25 plus place_, the middle of the slab.
  SetDepth(Depth() - thickness);
  return place_ + Depth() + thickness / 2;
}

// The light part ends in half an ellipse; what is left of the disc to its right is dark.
void PlantPainter::Ball(Vector2 middle, Vector2 radii, const Color& color, float degrees) {
  static constexpr int kPieces = 36;
  static constexpr float kLight = 0.58f;
  const Vector2 x = Way(degrees) * radii.x, y = Way(degrees + 90) * radii.y;
  const Color dark = Darker(color);
  auto at = [&](int piece, float share) {
    const Vector2 way = Way(360.0f * static_cast<float>(piece) / kPieces);
    // Only the right half is narrowed, to 0.58 of the radius for the light part. On the left both
    // outlines coincide, so the dark triangles there have no area.
    return middle + x * (way.x > 0 ? way.x * share : way.x) + y * way.y;
  };
  for (int i = 0; i < kPieces; ++i) {
    Triangle(middle, at(i, kLight), at(i + 1, kLight), color);
    Triangle(at(i, kLight), at(i, 1), at(i + 1, 1), dark);
    Triangle(at(i, kLight), at(i + 1, 1), at(i + 1, kLight), dark);
  }
}

void PlantPainter::Blade(Vector2 foot, float degrees, float length, float width, const Color& color,
                         float bend) {
  static constexpr int kPieces = 10;
  const Color dark = Darker(color, 0.16f);
  Vector2 rib = foot;
  std::array<Vector2, 3> before{foot, foot, foot};
  for (int i = 1; i <= kPieces; ++i) {
    const float share = static_cast<float>(i) / kPieces, turn = degrees + bend * share;
    rib += Way(turn) * (length / kPieces);
    // The width is zero at foot and tip and greatest where share to the power 0.75 is one half,
    // about 40% of the way up.
    const Vector2 side = Way(turn + 90) * (width / 2 * std::sin(kPi * std::pow(share, 0.75f)));
    const std::array<Vector2, 3> now{rib + side, rib, rib - side};
    // The side that faces the light.
    const bool isUpper = Way(turn + 90).y + Way(turn + 90).x * -0.4f > 0;
    for (size_t half = 0; half < 2; ++half) {
      const Color& tone = (half == 0) == isUpper ? color : dark;
      Triangle(before[half], now[half], now[half + 1], tone);
      Triangle(before[half], now[half + 1], before[half + 1], tone);
    }
    before = now;
  }
}

void PlantPainter::Limb(Vector2 from, Vector2 over, Vector2 to, float widthFrom, float widthTo,
                        const Color& color) {
  static constexpr int kPieces = 10;
  // A quadratic curve: it is drawn towards over without reaching it, and its middle is a quarter
  // from, half over and a quarter to.
  auto on = [&](float t) { return Lerp(Lerp(from, over, t), Lerp(over, to, t), t); };
  Spot(from, {widthFrom / 2, widthFrom / 2}, color);
  Spot(to, {widthTo / 2, widthTo / 2}, color);
  Vector2 left, right;
  for (int i = 0; i <= kPieces; ++i) {
    const float t = static_cast<float>(i) / kPieces;
    // The direction comes from two points around t. At the ends one of them is held on the curve,
    // which leaves a shorter but still usable span.
    const Vector2 along = (on(std::min(1.0f, t + 0.05f)) - on(std::max(0.0f, t - 0.05f))).Normalized();
    const Vector2 side = Vector2(-along.y, along.x) * ((widthFrom + (widthTo - widthFrom) * t) / 2);
    const Vector2 nextLeft = on(t) + side, nextRight = on(t) - side;
    // The first round only sets the starting edge; each later one joins it to the next with two
    // triangles.
    if (i) {
      Triangle(left, nextLeft, nextRight, color);
      Triangle(left, nextRight, right, color);
    }
    left = nextLeft;
    right = nextRight;
  }
}

}  // namespace Greenvat::Flat
