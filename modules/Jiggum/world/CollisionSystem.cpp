/*
 * Moves bodies through a world of rectangles and tells what they touch. Solve cuts the way into
 * short steps, first along x and then along y, and CollideInDirection takes each step and backs
 * out of what it ran into; since the other axis goes on, the body slides. CollisionsInDirection
 * then asks what lies just beside the body. Both filter through IsMet, which looks at the
 * direction of the move and at where the body came from. Things must be added anew with
 * AddObjectCollider after ClearObjects, while jellies are read straight from the manager.
 */
#include "modules/Jiggum/world/CollisionSystem.h"

#include <cmath>

using namespace engine;

namespace Jiggum {

static constexpr float stepSize = 0.4f;  // less than a cell, so that nothing is jumped over
static constexpr int kMostSteps = 10;
// kShortest must stay above kClearance: Solve leaves a body 0.0001 away from what stopped it, and
// the probe of 0.001 in CollisionsInDirection has to reach across that gap.
static constexpr float kShortest = 0.001f, kClearance = 0.0001f;
static constexpr float kShallow = 0.3f;      // who stands deeper in something can walk out of it
static constexpr float kTolerance = -0.01f;  // so deep somebody still counts as outside

// --- Colliders

static bool Has(int32_t flags, int32_t flag) { return (flags & flag) != 0; }

bool Collider::IsValidForDirection(Vector2 d) const {
  using D = CollisionDirection;
  // All has to be compared as a whole, because 0x11111 doesn't contain the bits of Up, Right and
  // Down.
  if (Direction == D::All) return true;
  if ((d.x > 0 && !Has(Direction, D::Right)) || (d.x < 0 && !Has(Direction, D::Left))) return false;
  if ((d.y > 0 && !Has(Direction, D::Up)) || (d.y < 0 && !Has(Direction, D::Down))) return false;
  // Each axis with movement needs its own flag. A collider with Down alone stops (0, -1), but not
  // (0, 1) or (1, 0); no movement at all needs Undirectional.
  return d != Vector2() || Has(Direction, D::Undirectional);
}

bool Collider::IsValidBetweenBounds(const Rect& incoming, float epsilon) const {
  using D = CollisionDirection;
  // One side that fits is enough. For Down the body's bottom must have been above the top; with an
  // epsilon of -0.01 it may have sunk in by just under 0.01.
  return Direction == D::All || (Has(Direction, D::Down) && incoming.y - Bounds.YMax() > epsilon) ||
         (Has(Direction, D::Left) && incoming.x - Bounds.XMax() > epsilon) ||
         (Has(Direction, D::Right) && Bounds.x - incoming.XMax() > epsilon) ||
         (Has(Direction, D::Up) && Bounds.y - incoming.YMax() > epsilon);
}

float Collider::CollisionDisplacement(const Rect& moving, Vector2 d) const {
  // Meant for a direction along one axis, which the dot product picks out. Moving left with the
  // left edge at 2.9 into something that ends at 3 gives -0.1 times -1, a depth of 0.1.
  const Vector2 way = d.x + d.y >= 0 ? Vector2(moving.XMax() - Bounds.x, moving.YMax() - Bounds.y)
                                     : Vector2(moving.x - Bounds.XMax(), moving.y - Bounds.YMax());
  return std::max(Dot(d, way), 0.0f);
}

// --- The world

bool CollisionSystem::IsBoundsWithinWorldBounds(const Rect& area) {
  return DistanceOutsideWorldBounds(area) == Vector2();
}

Vector2 CollisionSystem::DistanceOutsideWorldBounds(const Rect& area) {
  const Rect& world = kWorldBounds;
  // Signed for each axis, and 0 inside: a right edge at 1024.3 gives 0.3, a left edge at -1025
  // gives -1. Subtracting it from a way brings the end of that way back to the border.
  return {std::min(area.x - world.x, 0.0f) + std::max(area.XMax() - world.XMax(), 0.0f),
          std::min(area.y - world.y, 0.0f) + std::max(area.YMax() - world.YMax(), 0.0f)};
}

bool CollisionSystem::HitTest(const Rect& area, int32_t layerMask) const {
  bool hit = false;
  // No direction is given, so a moving platform counts only if its Direction is All or has
  // Undirectional.
  VisitCollidersWithinRect(area, layerMask, [&](const Collider&) { hit = true; });
  return hit;
}

// A point on the edge of a thing is beside it; one on a border of cells is in the cell above or to the right.
bool CollisionSystem::HitTest(Vector2 point) const {
  static constexpr int32_t kMask = CollisionLayerMask::CharacterLayerMask;
  if (!IsBoundsWithinWorldBounds({point.x, point.y, 0, 0})) return false;
  const Jelly jelly = jellies_.JellyAtPosition(CellOf(point));
  if (jelly && !jelly.IsPassthrough()) return true;
  return std::any_of(objects_.begin(), objects_.end(), [&](const Collider& thing) {
    const Rect& area = thing.Bounds;
    return thing.Layer & kMask && thing.Layer != CollisionLayer::MovingPlatforms && point.x > area.x &&
           point.x < area.XMax() && point.y > area.y && point.y < area.YMax();
  });
}

const Collider* CollisionSystem::MovingPlatformOf(Cell thing) const {
  const auto found = std::find_if(objects_.begin(), objects_.end(), [&](const Collider& collider) {
    return collider.Layer == CollisionLayer::MovingPlatforms && collider.Position == thing;
  });
  // The pointer leads into objects_ and is good only until the next AddObjectCollider or
  // ClearObjects.
  return found == objects_.end() ? nullptr : &*found;
}

// --- Moves

bool CollisionSystem::IsMet(const CollisionBody& body, const Collider& collider, Vector2 direction,
                            Vector2 oldPosition) {
  const std::vector<Cell>& ignored = body.IgnoredThings;
  return collider.IsValidForDirection(direction) &&
         collider.IsValidBetweenBounds(Moved(body.LocalBounds, oldPosition), kTolerance) &&
         (!collider.Blueprint ||
          std::find(ignored.begin(), ignored.end(), collider.Position) == ignored.end());
}

// One that is a little inside something is pushed out of it.
bool CollisionSystem::CollideInDirection(const CollisionBody& body, Vector2 direction, float length,
                                         Vector2& position, Vector2& left) const {
  if (length < kShortest) return false;
  Vector2 probe = position + direction * length;
  const Rect area = Moved(body.LocalBounds, probe);
  float back = 0;
  VisitCollidersWithinRect(
      area, int32_t{CollisionLayer::Jellies} | CollisionLayerMask::ObjectCollisionFeedback,
      [&](const Collider& collider) {
        // body.Position is where the whole way began, not this step, so a platform judges the body
        // by the side from which it first came.
        if (!IsMet(body, collider, direction, body.Position)) return;
        const float depth = collider.CollisionDisplacement(area, direction);
        // With length 0.4, a body that ends 0.15 deep goes back 0.1501 and has moved 0.2499. One
        // that began 0.1 inside is 0.5 deep and is put outside, having moved nothing. One that
        // began 0.35 inside is 0.75 deep, beyond the limit of 0.7, so this collider doesn't hold
        // it.
        if (depth <= length + kShallow) back = std::max(back, depth + kClearance);
      },
      direction);
  probe -= direction * back;
  const float moved = length - std::min(back, length);
  left -= direction * moved;
  position = probe;
  return moved > kShortest;
}

Vector2 CollisionSystem::Solve(const CollisionBody& body, Vector2 way) const {
  Vector2 position = body.Position, left = way;
  if (Dot(way, way) < 1e-10f) return position;
  // The way is shortened beforehand so that it ends within the world; the steps themselves don't
  // look at the borders.
  left -= DistanceOutsideWorldBounds(Moved(body.Bounds(), way));
  // Ten steps of 0.4 carry a body at most 4 units along each axis in one call; what is left of a
  // longer way is dropped.
  for (int i = 0; i < kMostSteps && Dot(left, left) >= 1e-6f; ++i) {
    const bool movedX = CollideInDirection(body, {left.x >= 0 ? 1.0f : -1.0f, 0},
                                           std::min(std::abs(left.x), stepSize), position, left),
               movedY = CollideInDirection(body, {0, left.y >= 0 ? 1.0f : -1.0f},
                                           std::min(std::abs(left.y), stepSize), position, left);
    if (!movedX && !movedY) break;
  }
  return position;
}

std::vector<Collider> CollisionSystem::CollisionsInDirection(const CollisionBody& body,
                                                             Vector2 signedDirection,
                                                             Vector2 oldPosition) const {
  std::vector<Collider> met;
  const Rect probe = Moved(body.Bounds(), signedDirection * kShortest);
  int32_t layers = CollisionLayerMask::ObjectCollisionFeedback;
  // Beyond the border a single collider with the world's bounds is reported, with its default
  // layer World, and jellies are not looked for.
  if (IsBoundsWithinWorldBounds(probe))
    layers |= CollisionLayer::Jellies;
  else
    met.push_back({.Bounds = kWorldBounds});
  VisitCollidersWithinRect(
      probe, layers,
      [&](const Collider& collider) {
        if (IsMet(body, collider, signedDirection, oldPosition)) met.push_back(collider);
      },
      signedDirection);
  return met;
}

}  // namespace Jiggum
