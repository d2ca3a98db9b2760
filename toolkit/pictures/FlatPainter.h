#pragma once
// Flat shapes with colours in a mesh. Each point may be moved on its way: turned, bent, squashed.
#include "engine/core/Event.h"
#include "engine/render/Mesh.h"

namespace Pictures {

class FlatPainter {
 public:
  using Place = engine::Delegate<engine::Vector2(engine::Vector2)>;
  explicit FlatPainter(engine::Mesh& mesh) : mesh_(mesh) {}
  void SetPlace(Place place) { place_ = std::move(place); }

  void Disc(engine::Vector2 middle, engine::Vector2 radii, const engine::Color& color, float degrees = 0, int pieces = 20);
  // From the foot outwards, pointed at its end.
  void Leaf(engine::Vector2 foot, float degrees, float length, float width, const engine::Color& color);
  // A rounded line from place to place.
  void Line(engine::Vector2 from, engine::Vector2 to, float widthFrom, float widthTo, const engine::Color& color);
  // A mouth: the lower half of a disc.
  void Bowl(engine::Vector2 middle, engine::Vector2 radii, const engine::Color& color);

  void Triangle(engine::Vector2 a, engine::Vector2 b, engine::Vector2 c, const engine::Color& color) {
    Triangle({a, color}, {b, color}, {c, color});
  }
  struct Corner {
    engine::Vector2 at;
    engine::Color color;
  };
  void Triangle(const Corner& a, const Corner& b, const Corner& c);

 private:
  uint32_t Add(engine::Vector2 at, const engine::Color& color);
  void Fan(const std::vector<engine::Vector2>& points, const engine::Color& color, const engine::Color& far);
  engine::Mesh& mesh_;
  Place place_;
};

}  // namespace Pictures
