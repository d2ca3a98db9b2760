/*
 * Draws the spinner's segments as sprites and the progress bar as a line along a circle. The bar
 * asks its source for the progress every frame, smooths the answer and lays all its points again,
 * so nothing has to tell it about a change.
 */
#include "app/menu/widget/DownloadProgress.h"

#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace VornaletBundle {

static Vector3 OnCircle(float angle, float radius) {
  return {radius * std::cos(angle), radius * std::sin(angle), 0};
}

// --- DownloadSpinner

void DownloadSpinner::Fields(FieldVisitor& f) {
  SegmentSpinner::Fields(f);
  f("m_SegmentSprite", m_SegmentSprite);
}

void DownloadSpinner::AddSegment(SceneObject& segment) {
  // The order of adding is the segment's number, by which SetSegmentAlpha finds the renderer
  // again.
  m_SegmentRenderers.push_back(segment.Add<SpriteRenderer>());
  m_SegmentRenderers.back()->SetSprite(m_SegmentSprite);
}
void DownloadSpinner::SetSegmentAlpha(int segment, float alpha) {
  const Ref<SpriteRenderer>& renderer = m_SegmentRenderers[segment];
  renderer->SetColor(renderer->GetColor().WithAlpha(alpha));
}

void DownloadSpinner::SetAlpha(float alpha) {
  SegmentSpinner::SetAlpha(alpha);
  UpdateAlpha();
}

// --- DownloadRadialProgressBar

void DownloadRadialProgressBar::Fields(FieldVisitor& f) {
  f("m_Radius", m_Radius);
  f("m_LineSegments", m_LineSegments);
  f("m_StartAngleInDegrees", m_StartAngleInDegrees);
}

LineRenderer& DownloadRadialProgressBar::Line() {
  if (!m_LineRenderer) m_LineRenderer = Owner().GetOrAdd<LineRenderer>();
  return *m_LineRenderer;
}

void DownloadRadialProgressBar::SetUpdateProgress(Delegate<float()> progress) {
  m_UpdateProgress = std::move(progress);
  // Needed because OnFrame only lets the value rise: a new download would otherwise start at the
  // old one's length.
  m_Progress = 0;
}

// Catches up with the source by a share a frame, and never goes back.
void DownloadRadialProgressBar::OnFrame() {
  float target = m_UpdateProgress ? Clamp01(m_UpdateProgress()) : 0;
  // Towards a target of 1 the value goes from 0 to 0.104, then to about 0.197. The share is taken
  // once a frame whatever the frame's length, so the pace follows the frame rate.
  if (m_Progress < target) m_Progress = 0.104f * target + 0.896f * m_Progress;
  std::vector<Vector3> points;
  for (int i = 0; i < m_LineSegments; ++i) {
    float share = static_cast<float>(i) / static_cast<float>(m_LineSegments);
    // The angle falls from the start angle as the progress grows. With a start of 90 degrees,
    // progress 0.5 and point 20 of 40, it is 90 - 90 = 0 degrees.
    points.push_back(OnCircle(m_StartAngleInDegrees * kDegToRad - 2 * kPi * m_Progress * share, m_Radius));
  }
  Line().SetPositions(std::move(points));
}

void DownloadRadialProgressBar::SetAlpha(float alpha) {
  Line().Style().SetColors({1, 1, 1, alpha}, {1, 1, 1, alpha});
}

}  // namespace VornaletBundle
