/*
 * Remembers where a moving object has been and draws a band through those places. RunAll goes
 * through the enabled trails, dropping points that are too old and, while a trail emits, adding
 * the present place. Submit then turns the points into a ribbon.
 */
#include "engine/render/TrailRenderer.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"

namespace engine {

static std::vector<TrailRenderer*> trails;

void TrailRenderer::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f("m_Seconds", m_Seconds);
  f("m_MinDistance", m_MinDistance);
  f("m_Emitting", m_Emitting);
  f("m_Style", m_Style);
}

void TrailRenderer::OnEnable() {
  Renderer::OnEnable();
  trails.push_back(this);
}

void TrailRenderer::OnDisable() {
  Renderer::OnDisable();
  std::erase(trails, this);
}

void TrailRenderer::RunAll() {
  for (TrailRenderer* trail : trails) trail->Run();
}

void TrailRenderer::Run() {
  double now = Time::Now();
  while (!points_.empty() && now - points_.back().time > m_Seconds) points_.pop_back();
  if (!m_Emitting) return;
  // At 0.04 a frame and an m_MinDistance of 0.1, points get fixed 0.12 apart: the newest moves to
  // 0.04, 0.08 and 0.12, and only then does another go before it.
  Vector3 place = Owner().Position();
  // The newest point follows the object until it is far enough from the one before.
  if (points_.size() < 2 || Distance(points_[0].position, points_[1].position) >= m_MinDistance)
    points_.push_front({place, now});
  points_[0] = {place, now};
}

Bounds TrailRenderer::WorldBounds() const {
  Bounds bounds{points_.empty() ? Owner().Position() : points_[0].position, {}};
  for (const Point& p : points_) bounds.Encapsulate(p.position);
  return Widened(bounds, m_Style);
}

void TrailRenderer::Submit(DrawList& list, const Camera& camera) {
  if (m_Seconds <= 0) return;
  std::vector<RibbonPoint> points;
  // At least 1, so that a single point doesn't give 0 / 0. Five points get 0, 0.25, 0.5, 0.75 and
  // 1.
  float count = static_cast<float>(std::max<size_t>(points_.size(), 2) - 1);
  for (const Point& p : points_) points.push_back({p.position, static_cast<float>(points.size()) / count});
  AddRibbon(list, camera, mesh_, points, m_Style, Matrix4());
}

}  // namespace engine
