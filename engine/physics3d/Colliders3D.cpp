/*
 * Defines the box, sphere, capsule and mesh colliders. Each works out its bounds and closest point
 * from the object's present transform, and Make builds the solver's shape for a given scale, with
 * its scaled offset and volume, or says why it can't. Box, sphere and capsule are cast against
 * through the base class and their ClosestPoint. A mesh has no such simple inside, so it casts
 * against its triangles, which it caches and looks up again when the mesh changes.
 */
#include "engine/physics3d/Colliders3D.h"

#include "engine/core/Fields.h"
#include "engine/physics3d/MeshTriangles.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/physics3d/Sweep.h"

namespace engine {

namespace {

constexpr float kLeastSize = 1e-4f, kThinnest = 1e-3f;

Vector3 Absolute(const Vector3& v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }
float Largest(const Vector3& v) { return std::max({std::abs(v.x), std::abs(v.y), std::abs(v.z)}); }

Bounds AroundBall(const Vector3& center, float radius) { return {center, {radius, radius, radius}}; }

}  // namespace

// --- BoxCollider3D

void BoxCollider3D::Fields(FieldVisitor& f) {
  Collider3D::Fields(f);
  f("m_Center", m_Center);
  f("m_Size", m_Size);
}
Bounds BoxCollider3D::GetBounds() const {
  return Bounds{m_Center, Absolute(m_Size) * 0.5f}.Transformed(Owner().LocalToWorld());
}
// Works in the box's own axes, seen from its centre, where each coordinate is clamped by itself:
// with half sizes of 1, (3, 0.5, 0) becomes (1, 0.5, 0). A point inside passes through unchanged
// apart from rounding.
Vector3 BoxCollider3D::ClosestPoint(const Vector3& point) const {
  Vector3 half = Absolute(engine::Scale(m_Size, Owner().LossyScale())) * 0.5f,
          center = Owner().TransformPoint(m_Center);
  Quaternion turn = Owner().Rotation();
  Vector3 p = turn.Inverse() * (point - center);
  return center + turn * Vector3(Clamp(p.x, -half.x, half.x), Clamp(p.y, -half.y, half.y),
                                 Clamp(p.z, -half.z, half.z));
}
Collider3D::Made BoxCollider3D::Make(const Vector3& scale, bool) const {
  Made made;
  Vector3 size = Absolute(engine::Scale(m_Size, scale));
  // Refused only if even the longest side is too small. A box of 1 by 1 by 0 goes on and becomes
  // 0.001 thick, which its volume then counts too.
  if (!IsFinite(size) || Largest(size) < kLeastSize) {
    made.problem = "it has no size";
    return made;
  }
  for (int i = 0; i < 3; ++i) size[i] = std::max(size[i], kThinnest);  // flat ones are for fingers
  made.shape = std::make_unique<btBoxShape>(ToSolver(size * 0.5f));
  made.offset = engine::Scale(m_Center, scale);
  made.volume = size.x * size.y * size.z;
  return made;
}

// --- SphereCollider3D

void SphereCollider3D::Fields(FieldVisitor& f) {
  Collider3D::Fields(f);
  f("m_Center", m_Center);
  f("m_Radius", m_Radius);
}
// A ball stays a ball under uneven scale by following the largest axis: radius 0.5 at scale (1, 2,
// -3) gives 1.5.
float SphereCollider3D::WorldRadius() const { return std::abs(m_Radius) * Largest(Owner().LossyScale()); }
Bounds SphereCollider3D::GetBounds() const {
  return AroundBall(Owner().TransformPoint(m_Center), WorldRadius());
}
Vector3 SphereCollider3D::ClosestPoint(const Vector3& point) const {
  Vector3 center = Owner().TransformPoint(m_Center), out = point - center;
  float length = out.Length(), radius = WorldRadius();
  // A point at the very centre has length 0 and takes the first branch, so there is no division by
  // zero.
  return length <= radius ? point : center + out * (radius / length);
}
Collider3D::Made SphereCollider3D::Make(const Vector3& scale, bool) const {
  Made made;
  float radius = std::abs(m_Radius) * Largest(scale);
  // Written this way round so that a radius that is no number is refused as well.
  if (!(radius >= kLeastSize)) {
    made.problem = "it has next to no radius";
    return made;
  }
  made.shape = std::make_unique<btSphereShape>(radius);
  made.offset = engine::Scale(m_Center, scale);
  made.volume = 4.0f / 3 * kPi * radius * radius * radius;
  return made;
}

// --- CapsuleCollider3D

void CapsuleCollider3D::Fields(FieldVisitor& f) {
  Collider3D::Fields(f);
  f("m_Center", m_Center);
  f("m_Radius", m_Radius);
  f("m_Height", m_Height);
  f("m_Direction", m_Direction);
}
// The height includes both round ends, while straight is what lies between them. Radius 0.5 and
// height 2 along y at scale (1, 2, 3) give a radius of 1.5, from the larger axis across, and a
// straight part of 4 - 3 = 1. If the ends need more than the height, straight is 0 and a ball
// remains.
void CapsuleCollider3D::Measures(const Vector3& scale, float& radius, float& straight) const {
  Vector3 across = Absolute(scale);
  int axis = static_cast<int>(m_Direction);
  float along = across[axis];
  across[axis] = 0;
  radius = std::abs(m_Radius) * Largest(across);
  straight = std::max(0.0f, std::abs(m_Height) * along - 2 * radius);
}
CapsuleCollider3D::Capsule CapsuleCollider3D::InWorld() const {
  Capsule capsule;
  float straight;
  Measures(Owner().LossyScale(), capsule.radius, straight);
  Vector3 axis;
  // The ends from and to are the centres of the round caps, not the tips, so each lies half the
  // straight part from the middle.
  axis[static_cast<int>(m_Direction)] = straight / 2;
  Vector3 center = Owner().TransformPoint(m_Center), way = Owner().Rotation() * axis;
  capsule.from = center - way;
  capsule.to = center + way;
  return capsule;
}
Bounds CapsuleCollider3D::GetBounds() const {
  Capsule capsule = InWorld();
  Bounds bounds = AroundBall(capsule.from, capsule.radius);
  bounds.Encapsulate(AroundBall(capsule.to, capsule.radius));
  return bounds;
}
Vector3 CapsuleCollider3D::ClosestPoint(const Vector3& point) const {
  Capsule capsule = InWorld();
  Vector3 middle = ClosestOnSegment(point, capsule.from, capsule.to), out = point - middle;
  float length = out.Length();
  return length <= capsule.radius ? point : middle + out * (capsule.radius / length);
}
Collider3D::Made CapsuleCollider3D::Make(const Vector3& scale, bool) const {
  Made made;
  float radius, straight;
  Measures(scale, radius, straight);
  if (!(radius >= kLeastSize) || !std::isfinite(straight)) {
    made.problem = "it has next to no radius";
    return made;
  }
  // The solver's capsules take the height without the caps, which is just what straight holds.
  if (m_Direction == Axis::kX)
    made.shape = std::make_unique<btCapsuleShapeX>(radius, straight);
  else if (m_Direction == Axis::kY)
    made.shape = std::make_unique<btCapsuleShape>(radius, straight);
  else
    made.shape = std::make_unique<btCapsuleShapeZ>(radius, straight);
  made.offset = engine::Scale(m_Center, scale);
  made.volume = kPi * radius * radius * (straight + 4.0f / 3 * radius);
  return made;
}

// --- MeshCollider3D

void MeshCollider3D::Fields(FieldVisitor& f) {
  Collider3D::Fields(f);
  f("m_Mesh", m_Mesh);
  f("m_Convex", m_Convex);
}

// Gives null for no mesh or one without triangles. The version is compared as well as the pointer,
// since a mesh can be changed in place. CastRay and CastBall use triangles_ directly and rely on
// Cast having called this first.
MeshTriangles* MeshCollider3D::Triangles() const {
  const Mesh* mesh = m_Mesh.Get();
  if (!mesh) return nullptr;
  if (!triangles_ || trianglesOf_ != mesh || triangles_->Version() != mesh->Version()) {
    triangles_ = MeshTriangles::Of(*mesh);
    trianglesOf_ = mesh;
  }
  return triangles_->Empty() ? nullptr : triangles_.get();
}

Bounds MeshCollider3D::GetBounds() const {
  MeshTriangles* triangles = Triangles();
  return triangles ? triangles->GetBounds().Transformed(Owner().LocalToWorld())
                   : Bounds{Owner().Position(), {}};
}

Vector3 MeshCollider3D::ClosestPoint(const Vector3& point) const {
  MeshTriangles* triangles = Triangles();
  if (!triangles) return Owner().Position();
  const Matrix4& toWorld = Owner().LocalToWorld();
  Vector3 closest;
  float nearest = INFINITY;
  // Visits the triangles of the whole mesh, so the cost grows with it. Corners go to world space
  // before measuring, because under uneven scale the nearest triangle in local space may not be
  // the nearest in the world.
  triangles->ForEach(triangles->GetBounds(), [&](const Vector3& a, const Vector3& b, const Vector3& c) {
    Vector3 on = ClosestOnTriangle(point, toWorld.Point(a), toWorld.Point(b), toWorld.Point(c));
    float square = (on - point).SqrLength();
    if (square < nearest) {
      nearest = square;
      closest = on;
    }
  });
  return closest;
}

bool MeshCollider3D::Cast(const Vector3& origin, const Vector3& way, float distance, float radius,
                          RaycastHit3D& hit, bool& inside) const {
  if (!Triangles()) return false;
  // CastRay leaves inside untouched, so a ray that starts within a closed mesh can still hit its
  // faces.
  return radius > 0 ? CastBall(origin, way, distance, radius, hit, inside)
                    : CastRay(origin, way, distance, hit);
}

bool MeshCollider3D::CastRay(const Vector3& origin, const Vector3& way, float distance,
                             RaycastHit3D& hit) const {
  // Only the stretch inside the bounds: a long line would cost precision.
  Bounds bounds = GetBounds();
  // reach is half the diagonal of the bounds. They are widened by a little of it because a flat
  // mesh has no thickness, and rounding could let a ray slip past.
  float enter = 0, reach = bounds.extents.Length();
  bounds.extents = bounds.extents + Vector3(1, 1, 1) * (1e-3f * reach + 1e-6f);
  if (!bounds.Contains(origin) && !bounds.Raycast({origin, way}, enter)) return false;
  enter = std::max(0.0f, enter - 1e-3f * reach);
  // The stretch covers the full diagonal, 2 times reach, and some slack. For a mesh 2 units wide
  // each way and a ray from 100 units off along an axis, enter is about 99 and length about 3.8;
  // with a distance of 50 the length is negative and nothing is hit.
  float length = std::min(distance - enter, 2.2f * reach + 1e-5f);
  if (!(length > 0)) return false;

  Matrix4 toLocal = Owner().WorldToLocal();
  MeshTriangles::Hit found;
  if (!triangles_->Raycast(toLocal.Point(origin + way * enter),
                           toLocal.Point(origin + way * (enter + length)),
                           PhysicsSettings3D::Current().queriesHitBackfaces, found))
    return false;
  // found.way is a share of the stretch, and such shares are the same in local and world space, so
  // no scale has to be undone.
  hit.distance = enter + found.way * length;
  hit.point = origin + way * hit.distance;
  hit.normal = toLocal.Transposed().Direction(found.normal).Normalized();  // right under any scale
  // A triangle without a usable normal is taken to face the ray.
  if (hit.normal.SqrLength() == 0) hit.normal = -way;
  hit.triangle = found.triangle;
  hit.shares = {found.share[0], found.share[1], found.share[2]};
  // Blends the values of the three corners by how near the hit is to each. Corners past the end of
  // the list add nothing, so a mesh without that set of coordinates is no error.
  auto mixed = [&](const std::vector<Vector2>& list) {
    Vector2 sum;
    for (int i = 0; i < 3; ++i)
      if (found.corners[i] < list.size()) sum += list[found.corners[i]] * found.share[i];
    return sum;
  };
  hit.uv = mixed(m_Mesh->uv);
  hit.uv2 = mixed(m_Mesh->uv2);
  return true;
}

bool MeshCollider3D::CastBall(const Vector3& origin, const Vector3& way, float distance, float radius,
                              RaycastHit3D& hit, bool& inside) const {
  const Matrix4& toWorld = Owner().LocalToWorld();
  Bounds bounds = GetBounds();
  // Nothing of the mesh can be touched farther along than this, and an endless cast would
  // otherwise give a swept box without usable bounds.
  distance = std::min(distance, (bounds.center - origin).Length() + bounds.extents.Length() + radius);
  Bounds swept = AroundBall(origin, radius);
  swept.Encapsulate(AroundBall(origin + way * distance, radius));
  bool found = false;
  SweepHit touch;
  // The swept box picks the candidates in local space; the sweep itself runs in world space, where
  // the ball is still round.
  triangles_->ForEach(swept.Transformed(Owner().WorldToLocal()),
                      [&](const Vector3& a, const Vector3& b, const Vector3& c) {
                        Vector3 wa = toWorld.Point(a), wb = toWorld.Point(b), wc = toWorld.Point(c);
                        auto closest = [&](const Vector3& p) { return ClosestOnTriangle(p, wa, wb, wc); };
                        if (!SweepBall(origin, way, distance, radius, closest, touch)) return;
                        found = true;
                        // Shortening the distance for the triangles that follow makes the nearest
                        // touch win: after one at 5, a triangle first reached at 7 no longer
                        // counts.
                        distance = hit.distance = touch.distance;
                        hit.point = touch.point;
                        hit.normal = touch.normal;
                        // One triangle that the ball overlaps at its start is enough to make the
                        // whole cast start inside, which Query may then turn down.
                        inside |= touch.inside;
                      });
  return found;
}

Collider3D::Made MeshCollider3D::Make(const Vector3& scale, bool moves) const {
  Made made;
  MeshTriangles* triangles = Triangles();
  if (!triangles) return made;  // nothing there yet is no fault
  Vector3 size = engine::Scale(triangles->GetBounds().Size(), Absolute(scale));
  if (!IsFinite(size)) {
    made.problem = "its size is no number";
    return made;
  }
  // The solver's triangle trees are meant for things that don't move by forces, so a moving mesh
  // becomes a hull even if m_Convex is off, and its hollows are filled.
  if (m_Convex || moves) {
    auto hull = std::make_unique<btConvexHullShape>();
    for (const Vector3& p : triangles->Points())
      if (IsFinite(p)) hull->addPoint(ToSolver(engine::Scale(p, scale)), false);
    // Drops points that don't shape the hull, as each one left costs time in every collision test.
    if (hull->getNumPoints() > 60) hull->optimizeConvexHull();
    // Small meshes get a thinner margin, 0.005 at a diagonal of 0.1, so that it doesn't swell them
    // visibly. The box is worked out once after this, since addPoint was told not to do it for
    // each point.
    hull->setMargin(std::min(0.01f, 0.05f * size.Length()));
    hull->recalcLocalAabb();
    made.shape = std::move(hull);
  } else {
    // Wraps the unscaled tree, so another scale needs a new wrapper but no new tree.
    made.shape = std::make_unique<btScaledBvhTriangleMeshShape>(triangles->Tree(), ToSolver(scale));
  }
  // The tree belongs to triangles_, which may be replaced when the mesh changes; this holds on to
  // it for as long as the shape refers to it.
  made.keep = triangles_;
  // An estimate: half the box around the mesh, so 2 by 1 by 1 counts as 1. The lower limit keeps a
  // flat mesh from having no volume at all.
  made.volume = std::max(1e-6f, size.x * size.y * size.z / 2);
  return made;
}

}  // namespace engine
