#pragma once
// Draws flat shapes into a mesh of coloured triangles, each over those before it.
#include <cmath>
#include <vector>

#include "engine/core/Math.h"

namespace engine {
class Mesh;
}

namespace Periodo {

using engine::Color;
using engine::Rect;
using engine::Vector2;

inline Color Shade(const Color& color, float light) {  // below 0 darker, above 0 lighter
  return engine::Lerp(color, (light < 0 ? Color(0.12f, 0.08f, 0.3f) : Color(1, 1, 1)).WithAlpha(color.a), std::abs(light));
}

class Painter {
 public:
  explicit Painter(engine::Mesh& mesh);  // what it showed before is gone
  ~Painter();
  // What is painted from now on is turned about the point, in radians.
  void Turn(Vector2 middle, float angle) { turnedAbout_ = middle, cos_ = std::cos(angle), sin_ = std::sin(angle); }

  void Disc(Vector2 middle, Vector2 radii, const Color& color);
  void Disc(Vector2 middle, float radius, const Color& color) { Disc(middle, {radius, radius}, color); }
  void Box(const Rect& box, float round, const Color& top, const Color& bottom);
  void Box(const Rect& box, float round, const Color& color) { Box(box, round, color, color); }
  // Every point of the outline must be seen from its middle.
  void Fill(const std::vector<Vector2>& outline, const Color& top, const Color& bottom);
  void Line(const std::vector<Vector2>& points, float width, const Color& color);  // with round ends and corners

 private:
  uint32_t Add(Vector2 at, const Color& color);
  void Triangle(uint32_t a, uint32_t b, uint32_t c);
  engine::Mesh& mesh_;
  Vector2 turnedAbout_;
  float cos_ = 1, sin_ = 0;
};

}  // namespace Periodo
