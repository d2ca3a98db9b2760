#include "engine/particles/ParticleObstacles.h"

#include "engine/physics3d/Physics3D.h"

namespace engine {

// The first of what was met on the way. Of something that the ball touches already, it is the side that
// counts: what lies on a floor stays there, what moves away or sits inside goes on.
template <class Hit, class Place>
static bool TakeFirst(std::span<const Hit> met, const Place& from, const Place& way, ParticleHit& hit) {
  for (const Hit& found : met) {
    hit.point = found.point;
    hit.normal = found.normal;
    hit.collider = found.collider;
    if (found.distance > 0) return true;
    Place touched = found.collider->ClosestPoint(from), normal = (from - touched).Normalized();
    hit.point = touched;
    hit.normal = normal;
    if (Dot(way, normal) < 0) return true;
  }
  return false;
}

bool FindObstacle2D(const Vector3& from, const Vector3& to, float radius, uint32_t layers, ParticleHit& hit) {
  const Vector2 start = from.XY(), way = to.XY() - start;
  RaycastHit2D met[4];
  size_t count = Physics2D::CircleCast(start, radius, way, way.Length(), met, {layers, false});
  bool found = TakeFirst(std::span<const RaycastHit2D>(met, count), start, way, hit);
  hit.point.z = to.z;
  return found;
}

bool FindObstacle3D(const Vector3& from, const Vector3& to, float radius, uint32_t layers, ParticleHit& hit) {
  const Vector3 way = to - from;
  RaycastHit3D met[4];
  size_t count = Physics3D::SphereCast({from, way.Normalized()}, radius, way.Length(), met, {layers, false});
  return TakeFirst(std::span<const RaycastHit3D>(met, count), from, way, hit);
}

bool Touches(const Component& collider, const Vector3& center, float radius) {
  if (auto* flat = dynamic_cast<const Collider2D*>(&collider))
    return Distance(flat->ClosestPoint(center.XY()), center.XY()) <= radius;
  auto* deep = dynamic_cast<const Collider3D*>(&collider);
  return deep && Distance(deep->ClosestPoint(center), center) <= radius;
}

}  // namespace engine
