/*
 * Answers ray, sphere and overlap queries by going through the world's colliders, and switches
 * contacts between two colliders on or off. A query first filters by layer and trigger, then tests
 * the bounds, and only then asks the shape itself. The ray and sphere forms all end in Cast and
 * differ in what they keep of each hit. Without an existing world the queries find nothing.
 */
#include "engine/physics3d/Physics3D.h"

#include <algorithm>

#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/physics3d/PhysicsWorld3D.h"
#include "engine/physics3d/Rigidbody3D.h"

namespace engine {

Ref<Rigidbody3D> RaycastHit3D::Body() const {
  return collider ? Ref<Rigidbody3D>(collider->AttachedBody()) : nullptr;
}

namespace {

bool Passes(const Collider3D& collider, const QueryFilter3D& filter) {
  // Picks the layer's bit out of the mask: a mask of 5 passes layers 0 and 2. A filter that says
  // nothing about triggers follows the settings.
  return filter.layers >> collider.Owner().Layer() & 1 && !collider.Destroyed() &&
         (!collider.IsTrigger() || filter.triggers.value_or(PhysicsSettings3D::Current().queriesHitTriggers));
}

template <class F>
void ForEach(const QueryFilter3D& filter, const F& f) {
  if (PhysicsWorld3D* world = PhysicsWorld3D::Existing())
    for (Collider3D* collider : world->Colliders())
      if (Passes(*collider, filter)) f(*collider);
}

}  // namespace

// Calls take(hit) for everything on the way; it gives the distance that is still of interest.
template <class F>
void Physics3D::Cast(const Ray& ray, float radius, float distance, bool fromInside,
                     const QueryFilter3D& filter, const F& take) {
  Vector3 way = ray.direction.Normalized();
  // A zero direction finds nothing, and the negated test also turns away a radius that is not a
  // number.
  if (way.SqrLength() == 0 || !(radius >= 0)) return;
  RaycastHit3D hit;
  ForEach(filter, [&](Collider3D& collider) {
    Bounds bounds = collider.KnownBounds();
    // The box grows by the radius and a margin that follows its size, so that rounding does not
    // lose a hit. Radius 0.5 and extents of length 9 give 0.501.
    float reach = radius + 1e-4f * (1 + bounds.extents.Length()), enter;
    bounds.extents += Vector3(reach, reach, reach);
    if (!bounds.Raycast({ray.origin, way}, enter) || enter > distance) return;
    // What take returns becomes the new limit: a search for the nearest hit shortens it, so boxes
    // farther off are skipped.
    if (collider.Query(ray, distance, radius, fromInside, hit)) distance = take(hit);
  });
}

RaycastHit3D Physics3D::Raycast(const Ray& ray, float distance, const QueryFilter3D& filter) {
  return SphereCast(ray, 0, distance, filter);
}

RaycastHit3D Physics3D::SphereCast(const Ray& ray, float radius, float distance,
                                   const QueryFilter3D& filter) {
  RaycastHit3D nearest;
  Cast(ray, radius, distance, false, filter, [&](const RaycastHit3D& hit) {
    // At equal distance the hit found first stays.
    if (!nearest || hit.distance < nearest.distance) nearest = hit;
    return nearest.distance;
  });
  return nearest;
}

int Physics3D::Raycast(const Ray& ray, float distance, std::span<RaycastHit3D> hits,
                       const QueryFilter3D& filter) {
  return CastAll(ray, 0, distance, false, hits, filter);
}

int Physics3D::SphereCast(const Ray& ray, float radius, float distance, std::span<RaycastHit3D> hits,
                          const QueryFilter3D& filter) {
  return CastAll(ray, radius, distance, true, hits, filter);
}

int Physics3D::CastAll(const Ray& ray, float radius, float distance, bool fromInside,
                       std::span<RaycastHit3D> hits, const QueryFilter3D& filter) {
  std::vector<RaycastHit3D> all;
  Cast(ray, radius, distance, fromInside, filter, [&](const RaycastHit3D& hit) {
    all.push_back(hit);
    // The distance is left as it was, so that no hit is cut off by an earlier one.
    return distance;
  });
  // Sorting comes before cutting, so a short span gets the nearest hits: of five hits, a span of
  // three receives the closest three. Equal distances keep the order in which they were found.
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
  size_t count = std::min(all.size(), hits.size());
  std::move(all.begin(), all.begin() + count, hits.begin());
  return static_cast<int>(count);
}

int Physics3D::OverlapSphere(const Vector3& center, float radius, std::span<Ref<Collider3D>> found,
                             const QueryFilter3D& filter) {
  size_t count = 0;
  ForEach(filter, [&](Collider3D& collider) {
    // The bounds are the cheap first test; the closest point decides. Once the span is full
    // nothing more is added, and results stay in the world's order, not sorted by distance.
    if (count < found.size() && collider.KnownBounds().SqrDistance(center) <= radius * radius &&
        (collider.ClosestPoint(center) - center).SqrLength() <= radius * radius)
      found[count++] = &collider;
  });
  return static_cast<int>(count);
}

void Physics3D::IgnoreCollision(Collider3D& a, Collider3D& b, bool ignore) {
  // Returning when nothing changes keeps repeated calls from piling up entries in the lists.
  if (&a == &b || a.Ignores(b) == ignore) return;
  // Each collider lists the other, so both sides must be changed together, and the world is told
  // to look at each again.
  for (auto [one, other] : {std::pair(&a, &b), std::pair(&b, &a)}) {
    if (ignore)
      one->ignored_.push_back(other);
    else
      std::erase(one->ignored_, other);
    if (PhysicsWorld3D* world = PhysicsWorld3D::Existing()) world->LookAgain(*one);
  }
}

void Physics3D::Simulate(float seconds) { PhysicsWorld3D::Run(seconds); }

}  // namespace engine
