/*
 * Draws a ribbon behind a moving object, from points that vanish with age. Points run from the
 * newest to the oldest: the first follows the object, the others stay where they were set. Each
 * late frame drops old points, lets Grow add or move the first, and builds the mesh anew while it
 * emits.
 */
#include "modules/Simmerly/kitchen/TimeTrailRenderer.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;

namespace Simmerly {

void TimeTrailRenderer::Fields(FieldVisitor& f) {
  f("material", material), f("emit", emit), f("lifeTime", lifeTime), f("colors", colors), f("widths", widths),
      f("maxAngle", maxAngle), f("minVertexDistance", minVertexDistance),
      f("maxVertexDistance", maxVertexDistance), f("optimizeAngleInterval", optimizeAngleInterval),
      f("optimizeDistanceInterval", optimizeDistanceInterval), f("optimizeCount", optimizeCount),
      f("sortingOrder", sortingOrder);
}

void TimeTrailRenderer::OnStart() {
  mesh = MakeAsset<Mesh>();
  // The mesh is made of world positions, so it hangs on an object of its own instead of the moving
  // one; OnDestroy has to remove that.
  trailObj = MirelNavigation::SceneObjectUtil::CreateGameObject("");
  Ref<MeshRenderer> renderer = trailObj->Add<MeshRenderer>();
  renderer->SetSharedMesh(mesh);
  renderer->SetSharedMaterial(material ? material->Copy() : MakeAsset<Material>("Flat"));
  renderer->SetSortingOrder(sortingOrder);
}

void TimeTrailRenderer::OnDestroy() {
  if (trailObj) Destroy(trailObj.Get());
}

TimeTrailRenderer::Point TimeTrailRenderer::Here() const {
  return {Time::Now(), Owner().Position(), Owner().Rotation()};
}

// A new point where the way bends, or was long.
void TimeTrailRenderer::Grow() {
  if (points.empty()) points.push_back(Here());
  // Two points from the start, as points[1] is what distance and bend are measured from.
  if (points.size() == 1) points.insert(points.begin(), Here());
  Vector3 at = Owner().Position();
  accumulatedMovement += Distance(at, prevPosition);
  float away = Distance(at, points[1].position);
  bool wasLong = accumulatedMovement > 1;
  if (wasLong) accumulatedMovement = 0;
  bool isBent = Angle(Owner().Rotation(), points[1].rotation) > maxAngle;
  // With limits of 0.1 and 0.5, a way of 0.3 sets a new point when the rotation has turned enough,
  // else it just moves the first. A long way in all sets one regardless, even if the object
  // circles near the last point.
  if (wasLong || (away > minVertexDistance && (away > maxVertexDistance || isBent)))
    points.insert(points.begin(), Here());
  else
    points[0] = Here();
}

void TimeTrailRenderer::OnLateFrame() {
  // Once off, it stays off: setting emit again is undone here.
  emittingDone |= !emit;
  emit = !emittingDone;
  while (!points.empty() && Time::Now() - points.back().timeCreated > lifeTime) points.pop_back();
  // Too many points make the limits coarser for good. The allowed count rises too, so this comes
  // in steps.
  if (static_cast<int>(points.size()) > optimizeCount) {
    maxAngle += optimizeAngleInterval;
    maxVertexDistance += optimizeDistanceInterval;
    ++optimizeCount;
  }
  if (emit) Grow();
  trailObj->Get<MeshRenderer>()->SetEnabled(points.size() >= 2);
  if (points.size() >= 2 && emit) Rebuild();
  prevPosition = Owner().Position();
}

void TimeTrailRenderer::Rebuild() {
  mesh->Clear();
  mesh->triangles = {{}};
  auto age = [](const Point& point) { return static_cast<float>(Time::Now() - point.timeCreated); };
  // The lower bound keeps the division below from zero when all points are equally old.
  float youngest = age(points.front()), span = std::max(1e-5f, age(points.back()) - youngest);
  for (const Point& point : points) {
    // share is the part of its life a point has used, for width and colour; along runs from 0 at
    // the newest to 1 at the oldest, for the texture.
    float share = age(point) / lifeTime, along = (age(point) - youngest) / span;
    float width = widths.empty() ? 1 : AlongKeys(widths, share, widths[0]);
    Color color = colors.empty() ? Lerp(Color::White(), Color(0, 0, 0, 0), Clamp01(share))
                                 : AlongKeys(colors, share, Color(0, 0, 0, 0));
    for (float side : {0.5f, -0.5f}) {
      mesh->positions.push_back(point.position + point.rotation * Vector3(0, width * side, 0));
      mesh->uv.emplace_back(along, side > 0 ? 0.f : 1.f);
      mesh->colors.emplace_back(color);
    }
    auto last = static_cast<uint32_t>(mesh->positions.size());
    if (last < 4) continue;
    // Joins this pair of corners to the pair before: with 4 corners, the triangles are 0 1 2 and 3
    // 2 1, both wound the same way.
    for (uint32_t back : {4u, 3u, 2u, 1u, 2u, 3u}) mesh->triangles[0].push_back(last - back);
  }
  mesh->RecalculateBounds();
  mesh->Changed();
}

}  // namespace Simmerly
