/*
 * Answers spatial questions in two stages. Candidates brings the solver up to date, asks it for
 * the colliders near a box around the query and filters them; each collider then makes the exact
 * test itself. The two forms of Give fill the caller's buffer: hits sorted by distance, overlaps
 * in the order of the candidates. IgnoreCollision stands apart and edits lists that the two
 * colliders keep about each other.
 */
#include "engine/physics2d/Physics2D.h"

#include <algorithm>

#include "engine/physics2d/PhysicsSettings2D.h"
#include "engine/physics2d/PhysicsWorld2D.h"

namespace engine {

namespace {

// The layer's bit is shifted down to the lowest place: with the default mask, layer 2 gives 0 and
// is passed over. Both depth bounds are inclusive.
bool Passes(const Collider2D& collider, const QueryFilter2D& filter) {
  float depth = collider.Owner().Position().z;
  return filter.layers >> collider.Owner().Layer() & 1 && collider.IsActiveAndEnabled() &&
         (!collider.IsTrigger() ||
          filter.triggers.value_or(PhysicsSettings2D::Current().queriesHitTriggers)) &&
         depth >= filter.minDepth && depth <= filter.maxDepth;
}

// Those that may lie in the box, in the order in which they were made.
std::vector<Collider2D*> Candidates(Vector2 a, Vector2 b, float radius, const QueryFilter2D& filter) {
  struct Gather : b2QueryCallback {
    bool ReportFixture(b2Fixture* fixture) override {
      auto* collider = reinterpret_cast<Collider2D*>(fixture->GetUserData().pointer);
      // A collider with several fixtures is reported once for each. This catches repeats in a row;
      // the sorting and std::unique below catch the rest.
      if (found.empty() || found.back() != collider) found.push_back(collider);
      return true;
    }
    std::vector<Collider2D*> found;
  } gather;
  // A query doesn't create a world: without one there is nothing to find.
  PhysicsWorld2D* world = PhysicsWorld2D::Existing();
  if (!world || !InReach(a) || !InReach(radius)) return {};
  // Must come before the query, or the answer would be for places that are out of date.
  world->Sync();
  b2Vec2 low(std::min(a.x, b.x) - radius, std::min(a.y, b.y) - radius);
  b2Vec2 high(std::max(a.x, b.x) + radius, std::max(a.y, b.y) + radius);
  world->Solver().QueryAABB(&gather, {low, high});
  std::vector<Collider2D*>& found = gather.found;
  // The solver's tree reports in no useful order. Sorting by id makes answers repeatable and puts
  // repeats side by side, as std::unique needs.
  std::sort(found.begin(), found.end(), [](auto* x, auto* y) { return x->InstanceId() < y->InstanceId(); });
  found.erase(std::unique(found.begin(), found.end()), found.end());
  std::erase_if(found, [&](Collider2D* collider) { return !Passes(*collider, filter); });
  // The name is a reference into gather, so a plain return would copy the vector.
  return std::move(found);
}

// Sorts before cutting off, so a buffer for 3 gets the nearest 3 of 5 hits. Equal distances keep
// the order of the candidates, as the sort is stable.
int Give(std::vector<RaycastHit2D>& all, std::span<RaycastHit2D> hits) {
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
  size_t count = std::min(all.size(), hits.size());
  std::move(all.begin(), all.begin() + count, hits.begin());
  return static_cast<int>(count);
}

// Once the buffer is full the exact test is skipped, so the count tells how many were stored, not
// how many there are.
template <class Test>
int Give(const std::vector<Collider2D*>& candidates, std::span<Ref<Collider2D>> found, const Test& test) {
  size_t count = 0;
  for (Collider2D* collider : candidates)
    if (count < found.size() && test(*collider)) found[count++] = collider;
  return static_cast<int>(count);
}

b2Transform PlaceAt(Vector2 position, float degrees) {
  return {ToSolver(position), b2Rot(degrees * kDegToRad)};
}

}  // namespace

// A buffer of one gets the nearest hit. If nothing is met, the hit stays empty and converts to
// false.
RaycastHit2D Physics2D::Raycast(Vector2 origin, Vector2 direction, float distance,
                                const QueryFilter2D& filter) {
  RaycastHit2D hit;
  Raycast(origin, direction, distance, {&hit, 1}, filter);
  return hit;
}

int Physics2D::Raycast(Vector2 origin, Vector2 direction, float distance, std::span<RaycastHit2D> hits,
                       const QueryFilter2D& filter) {
  // Callers may pass an endless distance. Uncapped, a direction of (1, 0) would give 0 times
  // infinity, which is no number, and spoil the box.
  distance = std::min(distance, kFarthest);
  std::vector<RaycastHit2D> all;
  RaycastHit2D hit;
  for (Collider2D* collider : Candidates(origin, origin + direction.Normalized() * distance, 0, filter))
    if (collider->Raycast(origin, direction, distance, hit)) all.push_back(hit);
  return Give(all, hits);
}

int Physics2D::CircleCast(Vector2 origin, float radius, Vector2 direction, float distance,
                          std::span<RaycastHit2D> hits, const QueryFilter2D& filter) {
  distance = std::min(distance, kFarthest);
  std::vector<RaycastHit2D> all;
  RaycastHit2D hit;
  // The radius widens the box on all sides, so colliders that only the circle's rim touches are
  // found too.
  for (Collider2D* collider : Candidates(origin, origin + direction.Normalized() * distance, radius, filter))
    if (collider->CircleCast(origin, radius, direction, distance, hit)) all.push_back(hit);
  return Give(all, hits);
}

int Physics2D::RayIntersection(const Ray& ray, float distance, std::span<RaycastHit2D> hits,
                               const QueryFilter2D& filter) {
  distance = std::min(distance, kFarthest);
  Vector3 direction = ray.direction.Normalized();
  // Such a ray runs parallel to the colliders' planes and never crosses them at a single point; it
  // would also divide by zero below.
  if (direction.z == 0) return 0;
  std::vector<RaycastHit2D> all;
  for (Collider2D* collider :
       Candidates(ray.origin.XY(), (ray.origin + direction * distance).XY(), 0, filter)) {
    // Distance along the ray to the collider's plane: from z = -10 with a direction of z = 1, a
    // collider at z = 0 is 10 away. Planes behind the origin come out negative and are refused
    // below.
    float way = (collider->Owner().Position().z - ray.origin.z) / direction.z;
    Vector2 point = (ray.origin + direction * way).XY();
    if (way >= 0 && way <= distance && collider->OverlapPoint(point))
      all.push_back({collider, point, {}, point, way, distance > 0 ? way / distance : 0});
  }
  return Give(all, hits);
}

int Physics2D::OverlapPoint(Vector2 point, std::span<Ref<Collider2D>> found, const QueryFilter2D& filter) {
  return Give(Candidates(point, point, 0, filter), found,
              [&](Collider2D& c) { return c.OverlapPoint(point); });
}

int Physics2D::OverlapCircle(Vector2 center, float radius, std::span<Ref<Collider2D>> found,
                             const QueryFilter2D& filter) {
  b2CircleShape circle;
  circle.m_radius = std::abs(radius);
  return Give(Candidates(center, center, circle.m_radius, filter), found,
              [&](Collider2D& c) { return c.Overlaps(circle, PlaceAt(center, 0)); });
}

int Physics2D::OverlapBox(Vector2 center, Vector2 size, float degrees, std::span<Ref<Collider2D>> found,
                          const QueryFilter2D& filter) {
  // The sine and cosine of an endless angle are no numbers.
  if (!std::isfinite(degrees)) return 0;
  b2PolygonShape box;
  // SetAsBox takes half sizes. The least size keeps a flat box a proper polygon, where a zero side
  // would make corners coincide.
  box.SetAsBox(std::max(std::abs(size.x) / 2, b2_linearSlop), std::max(std::abs(size.y) / 2, b2_linearSlop));
  // Half the diagonal covers the box at any angle: a size of (6, 8) gives 5.
  return Give(Candidates(center, center, size.Length() / 2, filter), found,
              [&](Collider2D& c) { return c.Overlaps(box, PlaceAt(center, degrees)); });
}

void Physics2D::IgnoreCollision(Collider2D& a, Collider2D& b, bool ignore) {
  // Leaving early when nothing changes keeps a collider from being listed twice.
  if (&a == &b || a.Ignores(b) == ignore) return;
  for (auto [one, other] : {std::pair(&a, &b), std::pair(&b, &a)}) {
    if (ignore)
      one->ignored_.push_back(other);
    else
      std::erase(one->ignored_, other);
    // Makes Box2D ask again whether existing contacts may stay. Without it, a pair already
    // touching would go on as before.
    for (b2Fixture* fixture : one->fixtures_) fixture->Refilter();
  }
}

void Physics2D::Simulate(float seconds) { PhysicsWorld2D::Run(seconds); }

}  // namespace engine
