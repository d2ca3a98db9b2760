#include "modules/Jiggum/world/CollisionSystem.h"

#include <algorithm>

using namespace engine;

namespace Jiggum {

static constexpr float kStep = 0.4f;     // less than a cell, so that nothing is jumped over
static constexpr float kInside = 0.01f;  // one-way things don't hold what was in them before
static constexpr float kShallow = 0.3f;  // who stands deeper in something can walk out of it
static constexpr float kClearance = 0.0002f;

bool CollisionSystem::IsBoundsWithinWorldBounds(const Rect& area) {
  return area.x >= kWorldBounds.x && area.y >= kWorldBounds.y && area.XMax() <= kWorldBounds.XMax() &&
         area.YMax() <= kWorldBounds.YMax();
}

JellyBehaviour Obstacle::BehaviourAgainst(Vector2 direction) const {
  if (direction.y != 0) return direction.y < 0 ? sides.top : sides.bottom;
  return direction.x > 0 ? sides.left : sides.right;
}

bool CollisionSystem::HitTest(const Rect& area) const {
  bool hit = false;
  VisitJellies(area, [&](Cell, const Jelly& jelly) { hit |= !jelly.IsPassthrough(); });
  return hit || std::any_of(obstacles.begin(), obstacles.end(), [&](const Obstacle& o) {
           return o.kind == Obstacle::Kind::Blocking && o.bounds.Overlaps(area);
         });
}

static float DepthOf(const Rect& moved, const Rect& solid, Vector2 direction) {
  if (direction.x > 0) return moved.XMax() - solid.x;
  if (direction.x < 0) return solid.XMax() - moved.x;
  return direction.y > 0 ? moved.YMax() - solid.y : solid.YMax() - moved.y;
}

Vector2 CollisionSystem::MoveAlong(const Rect& box, Vector2 way, const std::vector<Cell>& ignored,
                                   std::vector<Contact>& contacts) const {
  if (way.x == 0 && way.y == 0) return way;
  const Vector2 direction{way.x > 0 ? 1.0f : way.x < 0 ? -1.0f : 0, way.y > 0 ? 1.0f : way.y < 0 ? -1.0f : 0};
  const Rect moved = Moved(box, way), before = Grown(box, -kInside);
  float back = 0;
  const float deepest = way.Length() + kShallow;
  auto meet = [&](Contact contact) {
    contact.direction = direction;
    back = std::max(back, DepthOf(moved, contact.bounds, direction) + kClearance);
    contacts.push_back(contact);
  };
  VisitJellies(moved, [&](Cell cell, const Jelly& jelly) {
    if (!jelly.IsPassthrough() && DepthOf(moved, RectOf(cell), direction) <= deepest)
      meet({{}, RectOf(cell), jelly.GetFirstBehaviour(), jelly, nullptr});
  });
  for (const Obstacle& o : obstacles) {
    const JellyBehaviour behaviour = o.BehaviourAgainst(direction);
    const bool stops = o.kind == Obstacle::Kind::Blocking || behaviour != JellyBehaviour::None ||
                       (direction.y < 0 && o.kind == Obstacle::Kind::Platform);
    const bool isInside = o.kind == Obstacle::Kind::Blocking ? DepthOf(moved, o.bounds, direction) > deepest
                                                             : before.Overlaps(o.bounds);
    if (!stops || !o.bounds.Overlaps(moved) || isInside) continue;
    if (std::find(ignored.begin(), ignored.end(), o.thing) != ignored.end()) continue;
    meet({{}, o.bounds, behaviour, {}, &o});
  }
  if (!IsBoundsWithinWorldBounds(moved) && IsBoundsWithinWorldBounds(box)) {
    const Rect& w = kWorldBounds;
    meet({{},
          direction.x > 0   ? Rect{w.XMax(), w.y, 1, w.height}
          : direction.x < 0 ? Rect{w.x - 1, w.y, 1, w.height}
          : direction.y > 0 ? Rect{w.x, w.YMax(), w.width, 1}
                            : Rect{w.x, w.y - 1, w.width, 1},
          JellyBehaviour::None,
          {},
          nullptr});
  }
  return way - direction * back;
}

Vector2 CollisionSystem::Move(const Rect& box, Vector2 way, const std::vector<Cell>& ignored,
                              std::vector<Contact>& contacts) const {
  const int steps =
      std::max(1, static_cast<int>(std::ceil(std::max(std::abs(way.x), std::abs(way.y)) / kStep)));
  const Vector2 step = way / static_cast<float>(steps);
  Vector2 gone;
  for (int i = 0; i < steps; ++i) {
    gone += MoveAlong(Moved(box, gone), {step.x, 0}, ignored, contacts);
    gone += MoveAlong(Moved(box, gone), {0, step.y}, ignored, contacts);
  }
  return gone;
}

}  // namespace Jiggum
