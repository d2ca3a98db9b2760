#pragma once
// What stops a moving body: jellies, things, platforms that it lands on, and the ends of the world.
#include <cmath>
#include <vector>

#include "engine/core/Math.h"
#include "modules/Jiggum/jellies/JellyManager.h"
#include "modules/Jiggum/world/Grid.h"

namespace Jiggum {

// A thing, as those who move meet it.
struct Obstacle {
  // Soft ones stop only moves against the sides that do something, platforms only those from above.
  enum class Kind { Blocking, Soft, Climbable, Platform };
  Kind kind = Kind::Blocking;
  engine::Rect bounds;
  Cell thing;     // where it stands
  struct Sides {  // what they do to those who touch them
    JellyBehaviour top = JellyBehaviour::None, bottom = JellyBehaviour::None, left = JellyBehaviour::None,
                   right = JellyBehaviour::None;
  } sides;
  engine::Vector2 velocity;                                          // a platform's
  JellyBehaviour BehaviourAgainst(engine::Vector2 direction) const;  // of the side that a move meets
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
        if (Jelly jelly = jellies_.JellyAtPosition({x, y})) visit(Cell{x, y}, jelly);
  }

 private:
  engine::Vector2 MoveAlong(const engine::Rect& box, engine::Vector2 way, const std::vector<Cell>& ignored,
                            std::vector<Contact>& contacts) const;
  JellyManager& jellies_;
};

}  // namespace Jiggum
