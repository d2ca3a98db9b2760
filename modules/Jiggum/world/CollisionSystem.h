#pragma once
// What stops a moving body: jellies, things, platforms that it lands on, and the ends of the world.
#include <cmath>
#include <vector>

#include "engine/core/Math.h"
#include "modules/Jiggum/jellies/JellyManager.h"

namespace Jiggum {

inline engine::Vector2 CornerOf(Cell cell) {
  return {static_cast<float>(cell.x), static_cast<float>(cell.y)};
}
inline engine::Vector2 MiddleOf(Cell cell) { return CornerOf(cell) + engine::Vector2(0.5f, 0.5f); }
inline engine::Rect RectOf(Cell cell) {
  return {static_cast<float>(cell.x), static_cast<float>(cell.y), 1, 1};
}
inline Cell CellOf(engine::Vector2 point) {
  return {static_cast<int>(std::floor(point.x)), static_cast<int>(std::floor(point.y))};
}
inline engine::Rect Moved(const engine::Rect& area, engine::Vector2 way) {
  return {area.x + way.x, area.y + way.y, area.width, area.height};
}
inline engine::Rect Grown(const engine::Rect& area, float by) {
  return {area.x - by, area.y - by, area.width + 2 * by, area.height + 2 * by};
}

// A thing, as those who move meet it.
struct Obstacle {
  enum class Kind { Blocking, Soft, Climbable, Platform };  // soft ones only lend their sides' behaviour
  Kind kind = Kind::Blocking;
  engine::Rect bounds;
  Cell thing;  // where it stands
  JellyBehaviour top = JellyBehaviour::None;
  engine::Vector2 velocity;  // a platform's
};

struct Contact {
  engine::Vector2 direction;  // of the move that met it
  engine::Rect bounds;
  JellyBehaviour behaviour = JellyBehaviour::None;
  Jelly jelly;                         // empty: it was an obstacle, or else the end of the world
  const Obstacle* obstacle = nullptr;  // valid until the next frame
};

class CollisionSystem {
 public:
  static constexpr engine::Rect kWorldBounds{-1024, -128, 2048, 256};
  explicit CollisionSystem(JellyManager& jellies) : jellies_(jellies) {}
  std::vector<Obstacle> obstacles;  // as they are in this frame

  // Moves the box as far as it can go, and adds what it met. Platforms of the ignored things let it through.
  engine::Vector2 Move(const engine::Rect& box, engine::Vector2 way, const std::vector<Cell>& ignored,
                       std::vector<Contact>& contacts) const;
  bool HitTest(const engine::Rect& area) const;
  bool HitTest(engine::Vector2 point) const {
    return HitTest(engine::Rect{point.x, point.y, 0.0001f, 0.0001f});
  }
  static bool IsBoundsWithinWorldBounds(const engine::Rect& area);

  // Every jelly that the area overlaps; `visit` gets the cell and the jelly.
  template <class Visit>
  void VisitJellies(const engine::Rect& area, Visit&& visit) const {
    const Cell low = CellOf({area.x, area.y});
    for (int y = low.y; static_cast<float>(y) < area.YMax(); ++y)
      for (int x = low.x; static_cast<float>(x) < area.XMax(); ++x)
        if (Jelly jelly = jellies_.JellyAt({x, y})) visit(Cell{x, y}, jelly);
  }

 private:
  engine::Vector2 MoveAlong(const engine::Rect& box, engine::Vector2 way, const std::vector<Cell>& ignored,
                            std::vector<Contact>& contacts) const;
  JellyManager& jellies_;
};

}  // namespace Jiggum
