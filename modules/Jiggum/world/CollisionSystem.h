#pragma once
// What stops a moving body in one realm: jellies, things, platforms that it lands on, and the ends of the
// world.
#include <algorithm>
#include <vector>

#include "modules/Jiggum/jellies/JellyManager.h"
#include "modules/Jiggum/world/Collider.h"

namespace Jiggum {

// Somebody who moves.
struct CollisionBody {
  engine::Rect LocalBounds;
  engine::Vector2 Position;
  const std::vector<Cell>& IgnoredThings;
  engine::Rect Bounds() const { return Moved(LocalBounds, Position); }
};

class CollisionSystem {
 public:
  static constexpr engine::Rect kWorldBounds{-1024, -128, 2048, 256};
  explicit CollisionSystem(JellyManager& jellies) : jellies_(jellies) {}

  // --- Things, as they are in this frame
  void ClearObjects() { objects_.clear(); }
  void AddObjectCollider(const Collider& collider) { objects_.push_back(collider); }
  const Collider* MovingPlatformOf(Cell thing) const;

  // --- Moves
  // Where it comes to on that way: it slides along what stops it.
  engine::Vector2 Solve(const CollisionBody& body, engine::Vector2 way) const;
  // What it touches, after it moved there from somewhere. Each axis is asked for by itself.
  std::vector<Collider> CollisionsInDirection(const CollisionBody& body, engine::Vector2 signedDirection,
                                              engine::Vector2 oldPosition) const;

  // --- Questions. Platforms are only met on the way down.
  template <class Visit>
  void VisitCollidersWithinRect(const engine::Rect& area, int32_t layerMask, Visit&& visit,
                                engine::Vector2 direction = {}) const {
    for (const Collider& collider : objects_)
      if (collider.Layer & layerMask && collider.Bounds.Overlaps(area) &&
          (collider.Layer != CollisionLayer::MovingPlatforms || collider.IsValidForDirection(direction)))
        visit(collider);
    if (layerMask & (CollisionLayer::Jellies | CollisionLayer::JellyPassthrough))
      VisitJellies(area, [&](const Collider& jelly) {
        if (jelly.Layer & layerMask) visit(jelly);
      });
  }
  bool HitTest(const engine::Rect& area, int32_t layerMask = CollisionLayerMask::CharacterLayerMask) const;
  bool HitTest(engine::Vector2 point) const;

  static bool IsBoundsWithinWorldBounds(const engine::Rect& area);
  static engine::Vector2 DistanceOutsideWorldBounds(const engine::Rect& area);

 private:
  template <class Visit>
  void VisitJellies(const engine::Rect& area, Visit&& visit) const {
    EachCellIn(area, [&](Cell cell) {
      if (!IsBoundsWithinWorldBounds(RectOf(cell))) return;
      const Jelly jelly = jellies_.JellyAtPosition(cell);
      if (!jelly) return;
      Collider collider;
      collider.Layer = jelly.IsPassthrough() ? CollisionLayer::JellyPassthrough : CollisionLayer::Jellies;
      collider.Bounds = RectOf(cell);
      collider.Position = cell;
      collider.ItsJelly = jelly;
      visit(collider);
    });
  }
  bool CollideInDirection(const CollisionBody& body, engine::Vector2 direction, float length,
                          engine::Vector2& position, engine::Vector2& left) const;
  static bool IsMet(const CollisionBody& body, const Collider& collider, engine::Vector2 direction,
                    engine::Vector2 oldPosition);
  JellyManager& jellies_;
  std::vector<Collider> objects_;
};

}  // namespace Jiggum
