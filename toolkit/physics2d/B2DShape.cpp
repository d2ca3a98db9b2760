/*
 * Turns a shape component's settings into fixtures on the B2DBody of the same object. OnStart
 * starts the body first, then Recreate swaps the old fixtures for what the shape's own Create
 * makes from a ShapeDef of the shared settings. The resulting run is kept in fixtures, which
 * SetFilterData and the next Recreate go by. A later change of size shows only after another
 * Recreate.
 */
#include "toolkit/physics2d/B2DShape.h"

#include "engine/render/Renderer.h"

namespace Toolkit {

using namespace engine;

void B2DShape::Fields(FieldVisitor& f) {
  f("density", density);
  f("restitution", restitution);
  f("friction", friction);
  f("sensor", sensor);
  f("catogoryBits", catogoryBits);
  f("maskBits", maskBits);
  f("groupIndex", groupIndex);
}

void B2DShape::OnStart() {
  // Marked before the work, so a second call makes no second set of fixtures.
  if (std::exchange(started_, true)) return;
  Body()->OnStart();
  Recreate();
}

void B2DShape::Recreate() {
  B2D::RemoveFixtureListFromBody(std::exchange(fixtures, {}));
  ShapeDef def(density);
  def.restitution = restitution;
  def.friction = friction;
  def.sensor = sensor;
  def.catogoryBits = catogoryBits;
  def.maskBits = maskBits;
  def.groupIndex = groupIndex;
  fixtures = Create(def);
}

void B2DShape::SetFilterData(int32_t categories, int32_t mask, int32_t group) {
  // Other shapes' fixtures may share the body's list, so the walk ends after count steps.
  FixtureHandle fixture = fixtures.first;
  for (int i = 0; i < fixtures.count; ++i, fixture = B2D::IterateFixtures(fixture))
    B2D::SetFilterData(fixture, categories, mask, group);
}

void B2DBoxShape::Fields(FieldVisitor& f) {
  B2DShape::Fields(f);
  f("width", width);
  f("height", height);
  f("center", center);
  f("angle", angle);
}
FixtureRun B2DBoxShape::Create(const ShapeDef& def) {
  // Half sizes: width 1 under a scale of 2 reaches 2 to each side, 4 across. Center and angle go
  // in unscaled.
  Vector3 scale = Owner().LossyScale();
  return {B2D::AddBoxShape(Body()->body, scale.x * width, scale.y * height, center.XY(), angle, def), 1};
}

void B2DCircleShape::Fields(FieldVisitor& f) {
  B2DShape::Fields(f);
  f("Radius", Radius);
}
FixtureRun B2DCircleShape::Create(const ShapeDef& def) {
  const Vector3& scale = Owner().LocalScale();
  // A circle can't stretch, so the largest scale counts: Radius 0.5 under (1, 3, 2) gives 1.5.
  return {B2D::AddCircleShape(Body()->body, Radius * std::max({scale.x, scale.y, scale.z}), def), 1};
}

void B2DEdgeShape::Fields(FieldVisitor& f) {
  B2DShape::Fields(f);
  f("p0", p0);
  f("p1", p1);
}
FixtureRun B2DEdgeShape::Create(const ShapeDef& def) {
  Vector2 position = Owner().Position().XY();
  return {B2D::AddEdgeShape(Body()->body, p0.XY() + position, p1.XY() + position, def), 1};
}

void B2DPolygonShape::Fields(FieldVisitor& f) {
  B2DShape::Fields(f);
  f("vertexTransform", vertexTransform);
  f("destroyTransform", destroyTransform);
}
FixtureRun B2DPolygonShape::Create(const ShapeDef& def) {
  // Markers that get destroyed can be read only once, so a later Recreate goes by the corners kept
  // here. Markers that stay are read anew each time.
  if (!destroyTransform || corners_.empty()) {
    corners_.clear();
    for (const Ref<SceneObject>& marker : vertexTransform) corners_.push_back(marker->LocalPosition().XY());
    if (destroyTransform)
      for (const Ref<SceneObject>& marker : vertexTransform) Destroy(marker);
  }
  return {B2D::AddPolygonShape(Body()->body, corners_, def), 1};
}

void B2DMeshShape::Fields(FieldVisitor& f) {
  B2DShape::Fields(f);
  f("Scale", Scale);
  f("CollisonMesh", CollisonMesh);
  f("FlipZYData", FlipZYData);
}
FixtureRun B2DMeshShape::Create(const ShapeDef& def) {
  Ref<Mesh> mesh = CollisonMesh;
  if (auto shown = Get<MeshRenderer>(); !mesh && shown) mesh = shown->SharedMesh();
  if (!mesh) return {};
  Vector3 scale = engine::Scale(Scale, Owner().LossyScale());
  std::vector<Vector2> corners;
  // Only the first triangle list counts. Corners are written out per index, so each three in a row
  // are one triangle.
  for (uint32_t index : mesh->triangles.at(0)) {
    const Vector3& p = mesh->positions.at(index);
    corners.push_back({scale.x * p.x, FlipZYData ? scale.z * p.z : scale.y * p.y});
  }
  return B2D::AddTriangleFixtures(Body()->body, corners, {1, 0, 0}, {0, 1, 0}, def);
}

void B2DAABBShape::Fields(FieldVisitor& f) {
  B2DShape::Fields(f);
  f("Offset", Offset);
}
FixtureRun B2DAABBShape::Create(const ShapeDef& def) {
  Bounds bounds = Get<Renderer>()->WorldBounds();
  // World bounds already include the scale. Extents are half sizes, hence the halved Offset: 1
  // with an Offset.width of 0.5 gives 1.25, or 2.5 across.
  Vector2 center = bounds.center.XY() + Vector2(Offset.x, Offset.y) - Owner().Position().XY();
  return {B2D::AddBoxShape(Body()->body, bounds.extents.x + Offset.width / 2,
                           bounds.extents.y + Offset.height / 2, center, 0, def),
          1};
}

void B2DEdgeBoxShape::Fields(FieldVisitor& f) {
  B2DShape::Fields(f);
  f("MinPos", MinPos);
  f("MaxPos", MaxPos);
}
FixtureRun B2DEdgeBoxShape::Create(const ShapeDef& def) {
  BodyHandle body = Body()->body;
  Vector2 a = B2D::GetLocalPoint(body, MinPos->Position().XY());
  Vector2 c = B2D::GetLocalPoint(body, MaxPos->Position().XY());
  // With the inside on the right.
  if (a.x > c.x) std::swap(a.x, c.x);
  if (a.y > c.y) std::swap(a.y, c.y);
  Vector2 corners[] = {{a.x, a.y}, {a.x, c.y}, {c.x, c.y}, {c.x, a.y}};
  // Box2D puts a new fixture at the head of the body's list, so the run starts at the newest wall.
  // Each wall also gets the corners before and after it: the one from 0 to 1 gets 3 and 2. A wall
  // that isn't made isn't counted.
  FixtureRun walls;
  for (int i = 0; i < 4; ++i)
    if (FixtureHandle wall = B2D::AddConnectedEdgeShape(body, corners[i], corners[(i + 1) % 4],
                                                        corners[(i + 3) % 4], corners[(i + 2) % 4], def))
      walls = {wall, walls.count + 1};
  return walls;
}

}  // namespace Toolkit
