/*
 * Collects coloured line segments, each with an end time on the unscaled clock, and draws them
 * after the camera has drawn. Line and Rect add segments, OnFrame drops the expired ones, and Draw
 * rebuilds a single mesh from the rest. Without an instance the static calls do nothing.
 */
#include "toolkit/debug/DebugDraw.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"

using namespace engine;

namespace Toolkit {

void DebugDraw::Line(const Vector3& from, const Vector3& to, const Color& color, float duration) {
  if (Instance()) Instance()->segments_.push_back({from, to, color, Time::UnscaledNow() + duration});
}

void DebugDraw::Rect(const engine::Rect& rect, const Color& color, float duration, float z) {
  if (!Instance()) return;
  const Vector3 corners[] = {
      {rect.x, rect.y, z}, {rect.XMax(), rect.y, z}, {rect.XMax(), rect.YMax(), z}, {rect.x, rect.YMax(), z}};
  // The remainder closes the outline: for i = 3 it joins the last corner to corner 0.
  for (size_t i = 0; i < 4; ++i) Line(corners[i], corners[(i + 1) % 4], color, duration);
}

void DebugDraw::OnEnable() {
  SingleBehaviour::OnEnable();
  lines_ = MakeAsset<Mesh>();
  lines_->topology = Mesh::Topology::kLines;
  material_ = MakeAsset<Material>("Hidden/Internal-Colored");
  heard_.To(Get<Camera>()->afterDraw, this, &DebugDraw::Draw);
}

void DebugDraw::OnDisable() {
  heard_.End();
  SingleBehaviour::OnDisable();
}

void DebugDraw::OnFrame() {
  // An end equal to the present time still counts as alive, so a duration of 0 lasts until the
  // clock moves on.
  std::erase_if(segments_, [](const Segment& line) { return line.until < Time::UnscaledNow(); });
}

void DebugDraw::Draw(Camera*) {
  if (segments_.empty()) return;
  lines_->Clear();
  for (const Segment& line : segments_)
    for (const Vector3& end : {line.from, line.to}) {
      // The index is the count before the point is added: the first segment gets 0 and 1, the
      // second 2 and 3.
      lines_->triangles[0].push_back(static_cast<uint32_t>(lines_->positions.size()));
      lines_->positions.push_back(end);
      lines_->colors.push_back(line.color);
    }
  lines_->Changed();
  Graphics::DrawNow(lines_, Matrix4(), material_);
}

}  // namespace Toolkit
