#pragma once
// Flat shapes with colours in a mesh, each over those before it. Each point may be moved on its way: turned,
// bent, squashed.
#include <vector>

#include "engine/core/Event.h"
#include "engine/render/Mesh.h"

namespace Pictures {

engine::Vector2 Way(float degrees);  // a step of 1, to the right at 0 and up at 90
// Below 0 darker, above 0 lighter.
engine::Color Shade(const engine::Color& color, float light);

class FlatPainter {
 public:
  using Vector2 = engine::Vector2;
  using Color = engine::Color;
  using Place = engine::Delegate<Vector2(Vector2)>;
  explicit FlatPainter(engine::Mesh& mesh) : mesh_(mesh) {}
  void SetPlace(Place place) { place_ = std::move(place); }
  // How far behind the mesh's own place the next shapes lie, so that solid things can stand between them.
  void SetDepth(float depth) { depth_ = depth; }
  float Depth() const { return depth_; }
  // Instead of another place: what is painted from now on is turned about the point.
  void Turn(Vector2 middle, float degrees);

  // --- In one tone, or from one to another
  void Spot(Vector2 middle, Vector2 radii, const Color& color);
  void Spot(Vector2 middle, float radius, const Color& color) { Spot(middle, {radius, radius}, color); }
  // With round corners.
  void Box(const engine::Rect& box, float round, const Color& top, const Color& bottom);
  void Box(const engine::Rect& box, float round, const Color& color) { Box(box, round, color, color); }
  void Box(Vector2 middle, Vector2 half, float round, const Color& color, float degrees = 0);
  // Every point of the outline must be seen from its middle.
  void Fill(const std::vector<Vector2>& outline, const Color& top, const Color& bottom);
  // With round ends and corners.
  void Line(const std::vector<Vector2>& points, float width, const Color& color);
  void Line(Vector2 from, Vector2 to, float widthFrom, float widthTo, const Color& color);
  // A mouth: the lower half of a disc.
  void Bowl(Vector2 middle, Vector2 radii, const Color& color);

  // --- Rounded by a soft shadow on the right
  void Disc(Vector2 middle, Vector2 radii, const Color& color, float degrees = 0, int pieces = 20);
  // Every point of the outline must be seen from the middle.
  void Round(Vector2 middle, const std::vector<Vector2>& outline, const Color& color);
  // From the foot outwards, pointed at its end. Its rib parts light and shadow.
  void Leaf(Vector2 foot, float degrees, float length, float width, const Color& color);

  void Triangle(Vector2 a, Vector2 b, Vector2 c, const Color& color) {
    Triangle({a, color}, {b, color}, {c, color});
  }
  struct Corner {
    Vector2 at;
    Color color;
  };
  void Triangle(const Corner& a, const Corner& b, const Corner& c);

 private:
  uint32_t Add(const Corner& corner);
  // Triangles around the middle, with or without the one that closes the outline.
  void Fan(const Corner& middle, const std::vector<Corner>& outline, bool closed = true);
  engine::Mesh& mesh_;
  Place place_;
  float depth_ = 0;
};

// The outline of a box with round corners. The middle is the origin.
std::vector<engine::Vector2> RoundBox(engine::Vector2 half, float round);

}  // namespace Pictures
