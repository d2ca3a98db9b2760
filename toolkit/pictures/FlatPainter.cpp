#include "toolkit/pictures/FlatPainter.h"

#include <cmath>
#include <numbers>

using namespace engine;

namespace Pictures {

static constexpr float kPi = std::numbers::pi_v<float>;
static Vector2 Way(float degrees) { return {std::cos(degrees * kPi / 180), std::sin(degrees * kPi / 180)}; }

uint32_t FlatPainter::Add(Vector2 at, const Color& color) {
  Vector2 seen = place_ ? place_(at) : at;
  mesh_.positions.push_back({seen.x, seen.y, 0});
  mesh_.colors.push_back(color);
  return static_cast<uint32_t>(mesh_.positions.size() - 1);
}

// Around the first point. The others lie in order; those to the right are a little darker.
void FlatPainter::Fan(const std::vector<Vector2>& points, const Color& color, const Color& far) {
  uint32_t first = Add(points[0], color);
  for (size_t i = 1; i < points.size(); ++i) Add(points[i], points[i].x > points[0].x ? far : color);
  for (uint32_t i = 1; i + 1 < points.size(); ++i) mesh_.triangles[0].insert(mesh_.triangles[0].end(), {first, first + i + 1, first + i});
}

static Color Darker(const Color& color) { return Lerp(color, {0.17f, 0.1f, 0.3f, color.a}, 0.16f); }

void FlatPainter::Disc(Vector2 middle, Vector2 radii, const Color& color, float degrees, int pieces) {
  std::vector<Vector2> points{middle};
  Vector2 x = Way(degrees), y = Way(degrees + 90);
  for (int i = 0; i <= pieces; ++i) {
    Vector2 way = Way(360.0f * static_cast<float>(i) / static_cast<float>(pieces));
    points.push_back(middle + x * (way.x * radii.x) + y * (way.y * radii.y));
  }
  Fan(points, color, Darker(color));
}

void FlatPainter::Leaf(Vector2 foot, float degrees, float length, float width, const Color& color) {
  std::vector<Vector2> points{foot};
  Vector2 along = Way(degrees), across = Way(degrees + 90);
  static constexpr int kPieces = 8;
  for (int i = 0; i <= 2 * kPieces; ++i) {
    float t = i <= kPieces ? static_cast<float>(i) / kPieces : static_cast<float>(2 * kPieces - i) / kPieces;
    float side = i <= kPieces ? -1.0f : 1.0f;
    points.push_back(foot + along * (length * t) + across * (side * width / 2 * std::sin(kPi * std::pow(t, 0.8f))));
  }
  Fan(points, color, Darker(color));
}

void FlatPainter::Line(Vector2 from, Vector2 to, float widthFrom, float widthTo, const Color& color) {
  Vector2 along = to - from;
  float length = along.Length();
  if (length < 0.0001f) return;
  Vector2 across = Vector2(-along.y, along.x) / length;
  Disc(from, {widthFrom / 2, widthFrom / 2}, color, 0, 12), Disc(to, {widthTo / 2, widthTo / 2}, color, 0, 12);
  Fan({from - across * (widthFrom / 2), to - across * (widthTo / 2), to + across * (widthTo / 2), from + across * (widthFrom / 2)}, color, color);
}

void FlatPainter::Triangle(const Corner& a, const Corner& b, const Corner& c) {
  uint32_t first = Add(a.at, a.color);
  Add(b.at, b.color), Add(c.at, c.color);
  mesh_.triangles[0].insert(mesh_.triangles[0].end(), {first, first + 1, first + 2});
}

void FlatPainter::Bowl(Vector2 middle, Vector2 radii, const Color& color) {
  std::vector<Vector2> points{middle};
  for (int i = 0; i <= 10; ++i) points.push_back(middle + Way(180 + 18.0f * static_cast<float>(i)) * radii);
  Fan(points, color, color);
}

}  // namespace Pictures
