/*
 * Builds outlines from points and hands them, with plain discs and lines, to the painter. RoundBox
 * gives one point of a rounded box, RoundBoxArc strings such points together, and Box and Cap fill
 * the result. Angles are in degrees, counted anticlockwise from the right.
 */
#include "modules/Creakhall/basement/Shapes.h"

#include <cmath>

using engine::Clamp01;
using engine::kDegToRad;
using engine::kRadToDeg;

namespace Creakhall::Shapes {

// A power of 2 gives an ellipse and larger ones squarer corners: at 45 degrees each radius counts
// 0.71 with power 2 and 0.84 with power 4. The sign is put back afterwards, since a negative
// number has no real fractional power.
Vector2 RoundBox(float degrees, Vector2 radii, float power) {
  const float x = std::cos(degrees * kDegToRad), y = std::sin(degrees * kDegToRad);
  return {std::copysign(radii.x * std::pow(std::abs(x), 2 / power), x),
          std::copysign(radii.y * std::pow(std::abs(y), 2 / power), y)};
}

// Both ends are included, and a smaller end angle runs the arc clockwise.
std::vector<Vector2> RoundBoxArc(Vector2 middle, Vector2 radii, float power, float from, float to) {
  static constexpr int kPieces = 44;
  std::vector<Vector2> points;
  for (int i = 0; i <= kPieces; ++i)
    points.push_back(middle + RoundBox(from + (to - from) * static_cast<float>(i) / kPieces, radii, power));
  return points;
}

void Box(FlatPainter& painter, Vector2 middle, Vector2 radii, float power, const Color& color) {
  painter.Round(middle, RoundBoxArc(middle, radii, power, 0, 360), color);
}

void Petal(FlatPainter& painter, Vector2 foot, float degrees, Vector2 size, const Color& color) {
  static constexpr int kPieces = 40;
  const Vector2 along(std::cos(degrees * kDegToRad), std::sin(degrees * kDegToRad)),
      across(-along.y, along.x);
  std::vector<Vector2> outline;
  for (int i = 0; i < kPieces; ++i) {
    const float around = 2 * engine::kPi * static_cast<float>(i) / kPieces, out = (1 - std::cos(around)) / 2;
    // The way out goes from 0 at the foot to 1 at the tip and back; 1.02 keeps the power's base
    // above zero at the tip.
    outline.push_back(foot + along * (size.x * out) +
                      across * (size.y * 0.62f * std::sin(around) * std::pow(1.02f - out, 0.35f)));
  }
  painter.Round(foot + along * (size.x * 0.45f), outline, color);
}

// The height is the lower edge as a share of the radius: 1 is the very top, and -1 or less covers
// the whole disc.
void Cap(FlatPainter& painter, Vector2 middle, float radius, float height, const Color& color) {
  if (height >= 1) return;
  const float from = std::asin(std::max(-1.0f, height)) * kRadToDeg;
  const std::vector<Vector2> outline = RoundBoxArc(middle, {radius, radius}, 2, from, 180 - from);
  painter.Round(middle + Vector2(0, radius * (1 + std::max(-1.0f, height)) / 2), outline, color);
}

void Eye(FlatPainter& painter, Vector2 middle, float radius, Vector2 look, float open) {
  painter.Disc(middle, {radius, radius * open}, kWhite, 0, 28);
  // For a look of length 1 the pupil reaches 0.38 + 0.56 = 0.94 of the radius, so it stays inside
  // the white.
  const Vector2 pupil = middle + look * Vector2(1, open) * (radius * 0.38f);
  painter.Disc(pupil, {radius * 0.56f, radius * 0.56f * open}, kInk, 0, 24);
  painter.Disc(pupil + Vector2(0.2f, 0.22f * open) * radius, {radius * 0.16f, radius * 0.16f * open}, kWhite,
               0, 12);
}

void Note(FlatPainter& painter, Vector2 at, float size, const Color& color) {
  painter.Disc(at, {0.2f * size, 0.15f * size}, color, 25, 14);
  const Vector2 top = at + Vector2(0.17f, 0.72f) * size;
  painter.Line(at + Vector2(0.17f, 0.05f) * size, top, 0.06f * size, 0.06f * size, color);
  painter.Line(top, top + Vector2(0.24f, -0.2f) * size, 0.11f * size, 0.05f * size, color);
}

}  // namespace Creakhall::Shapes
