/*
 * Draws a ribbon behind a moving object that fades with time. In each late frame points that are
 * too old go, Grow adds or moves the newest one, and Rebuild makes the mesh from all of them.
 * Points are kept newest first: the front follows the owner, the back is the oldest.
 */
#include "modules/Simmerly/effects/TimeTrailRenderer.h"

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
  mesh_ = MakeAsset<Mesh>();
  // The ribbon has an object of its own because its vertices are world positions, which the
  // owner's movement must not shift.
  trailObj_ = MirelNavigation::SceneObjectUtil::CreateGameObject("");
  Ref<MeshRenderer> renderer = trailObj_->Add<MeshRenderer>();
  renderer->SetSharedMesh(mesh_);
  // A copy, so that changes to the trail's material leave the given one alone.
  renderer->SetSharedMaterial(material ? material->Copy() : MakeAsset<Material>("Flat"));
  renderer->SetSortingOrder(sortingOrder);
}

void TimeTrailRenderer::OnDestroy() {
  // The trail's object was made separately in OnStart, so it is removed here along with its owner.
  if (trailObj_) Destroy(trailObj_.Get());
}

TimeTrailRenderer::Point TimeTrailRenderer::Here() const {
  return {Time::Now(), Owner().Position(), Owner().Rotation()};
}

// A new point where the way bends, or was long.
void TimeTrailRenderer::Grow() {
  // Begins with two points: the front one moves with the owner, and points_[1] is the last fixed
  // one that distance and angle are measured from.
  if (points_.empty()) points_.push_back(Here());
  if (points_.size() == 1) points_.insert(points_.begin(), Here());
  Vector3 at = Owner().Position();
  accumulatedMovement_ += Distance(at, prevPosition_);
  float away = Distance(at, points_[1].position);
  // Counts the way travelled, not the distance, so a path that curls back near its last point
  // still gets new ones.
  bool wasLong = accumulatedMovement_ > 1;
  if (wasLong) accumulatedMovement_ = 0;
  bool isBent = Angle(Owner().Rotation(), points_[1].rotation) > maxAngle;
  // Other than after a long way, a point needs more than minVertexDistance and then either more
  // than maxVertexDistance or a turn beyond maxAngle.
  if (wasLong || (away > minVertexDistance && (away > maxVertexDistance || isBent)))
    points_.insert(points_.begin(), Here());
  else
    points_[0] = Here();
}

void TimeTrailRenderer::OnLateFrame() {
  // Turning emit off is final: a later true is set back to false.
  emittingDone_ |= !emit;
  emit = !emittingDone_;
  while (!points_.empty() && Time::Now() - points_.back().timeCreated > lifeTime) points_.pop_back();
  // Too many points make new ones rarer. The limit grows by one as well, so the spacing loosens
  // step by step.
  if (static_cast<int>(points_.size()) > optimizeCount) {
    maxAngle += optimizeAngleInterval;
    maxVertexDistance += optimizeDistanceInterval;
    ++optimizeCount;
  }
  if (emit) Grow();
  trailObj_->Get<MeshRenderer>()->SetEnabled(points_.size() >= 2);
  // Once emitting has ended the mesh keeps its last form, and the renderer goes off when fewer
  // than two points are left.
  if (points_.size() >= 2 && emit) Rebuild();
  prevPosition_ = Owner().Position();
}

void TimeTrailRenderer::Rebuild() {
  mesh_->Clear();
  mesh_->triangles = {{}};
  auto age = [](const Point& point) { return static_cast<float>(Time::Now() - point.timeCreated); };
  // The lower bound keeps the division below from zero when all points are equally old.
  float youngest = age(points_.front()), span = std::max(1e-5f, age(points_.back()) - youngest);
  for (const Point& point : points_) {
    // With a lifeTime of 2 and points aged 0, 0.5 and 1, the middle one has share 0.25 for width
    // and colour but along 0.5 for the texture, which always spans the whole ribbon.
    float share = age(point) / lifeTime, along = (age(point) - youngest) / span;
    float width = widths.empty() ? 1 : AlongKeys(widths, share, widths[0]);
    Color color = colors.empty() ? Lerp(Color::White(), Color(0, 0, 0, 0), Clamp01(share))
                                 : AlongKeys(colors, share, Color(0, 0, 0, 0));
    for (float side : {0.5f, -0.5f}) {
      mesh_->positions.push_back(point.position + point.rotation * Vector3(0, width * side, 0));
      mesh_->uv.emplace_back(along, side > 0 ? 0.f : 1.f);
      mesh_->colors.emplace_back(color);
    }
    auto last = static_cast<uint32_t>(mesh_->positions.size());
    // The first point has only two vertices; from the second on, the last four make a quad. With
    // four in all the triangles are 0, 1, 2 and 3, 2, 1.
    if (last < 4) continue;
    for (uint32_t back : {4u, 3u, 2u, 1u, 2u, 3u}) mesh_->triangles[0].push_back(last - back);
  }
  mesh_->RecalculateBounds();
  mesh_->Changed();
}

}  // namespace Simmerly
