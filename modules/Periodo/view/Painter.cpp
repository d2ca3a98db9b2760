/*
 * Builds flat coloured shapes as triangles in a mesh that it borrows. The constructor empties the
 * mesh, the shape methods all end in Fill, which works through Add and Triangle, and the
 * destructor renews the bounds and reports the change. The mesh must therefore outlive the
 * painter, and the new shapes are reported only when the painter goes.
 */
#include "modules/Periodo/view/Painter.h"

#include <algorithm>

#include "engine/render/Mesh.h"

using namespace engine;

namespace Periodo {

Painter::Painter(Mesh& mesh) : mesh_(mesh) {
  mesh_.Clear();
  // Triangle writes into triangles[0], so that one list has to exist after Clear.
  mesh_.triangles.resize(1);
}
Painter::~Painter() {
  mesh_.RecalculateBounds();
  mesh_.Changed();
}

// Turns the point about turnedAbout_ with the stored cosine and sine: with 0 and 1, a point one to
// the right lands one above. Returns the index of the new vertex, for use in Triangle.
uint32_t Painter::Add(Vector2 at, const Color& color) {
  const Vector2 from = at - turnedAbout_;
  mesh_.positions.push_back({turnedAbout_.x + from.x * cos_ - from.y * sin_, turnedAbout_.y + from.x * sin_ + from.y * cos_, 0});
  mesh_.colors.push_back(color);
  return static_cast<uint32_t>(mesh_.positions.size() - 1);
}
void Painter::Triangle(uint32_t a, uint32_t b, uint32_t c) {
  std::vector<uint32_t>& list = mesh_.triangles[0];
  list.insert(list.end(), {a, b, c});
}

// Lays a fan of triangles around the average of the points, so it suits outlines whose edges can
// all be seen from there, such as convex ones. Fewer than three points draw nothing.
void Painter::Fill(const std::vector<Vector2>& outline, const Color& top, const Color& bottom) {
  if (outline.size() < 3) return;
  Vector2 middle;
  float low = outline[0].y, high = low;
  for (Vector2 point : outline) {
    middle += point / static_cast<float>(outline.size());
    low = std::min(low, point.y), high = std::max(high, point.y);
  }
  // Heights are measured before Add turns the points, so the gradient turns along with the shape.
  auto colorAt = [&](Vector2 point) { return Lerp(bottom, top, InverseLerp(low, high, point.y)); };
  const uint32_t centre = Add(middle, colorAt(middle)), first = centre + 1, count = static_cast<uint32_t>(outline.size());
  for (Vector2 point : outline) Add(point, colorAt(point));
  // The remainder closes the ring: with 4 points the last triangle joins the centre, first + 3 and
  // first.
  for (uint32_t i = 0; i < count; ++i) Triangle(centre, first + i, first + (i + 1) % count);
}

void Painter::Disc(Vector2 middle, Vector2 radii, const Color& color) {
  // Larger discs get more pieces: a radius of 1 gives 36, and the clamp keeps the number between
  // 10 and 90.
  const int pieces = RoundToInt(Clamp(10 + 26 * std::max(radii.x, radii.y), 10.0f, 90.0f));
  std::vector<Vector2> outline;
  for (int i = 0; i < pieces; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(pieces);
    outline.push_back(middle + Vector2(std::cos(angle), std::sin(angle)) * radii);
  }
  Fill(outline, color, color);
}

void Painter::Box(const Rect& box, float round, const Color& top, const Color& bottom) {
  static constexpr int kPieces = 6;
  const Vector2 half = box.Size() / 2;
  // A rounding above half the shorter side would push the corner centres past the middle and cross
  // the outline.
  round = std::min({round, half.x, half.y});
  std::vector<Vector2> outline;
  for (int corner = 0; corner < 4; ++corner)
    for (int i = 0; i <= kPieces; ++i) {
      // Each corner sweeps a quarter turn, starting at the upper right and going anticlockwise.
      // Both ends are included, which gives 7 points a corner and 28 in all.
      float angle = kPi / 2 * (static_cast<float>(corner) + static_cast<float>(i) / kPieces);
      Vector2 side(corner == 0 || corner == 3 ? 1.0f : -1.0f, corner < 2 ? 1.0f : -1.0f);
      outline.push_back(box.Center() + side * (half - Vector2(round, round)) + Vector2(std::cos(angle), std::sin(angle)) * round);
    }
  Fill(outline, top, bottom);
}

// A disc on each point rounds the ends and fills the joints between the straight pieces, so a
// single point becomes a dot.
void Painter::Line(const std::vector<Vector2>& points, float width, const Color& color) {
  for (size_t i = 0; i < points.size(); ++i) {
    Disc(points[i], {width / 2, width / 2}, color);
    if (i == 0) continue;
    Vector2 way = (points[i] - points[i - 1]).Normalized() * (width / 2), side(-way.y, way.x);
    Fill({points[i - 1] + side, points[i] + side, points[i] - side, points[i - 1] - side}, color, color);
  }
}

}  // namespace Periodo
