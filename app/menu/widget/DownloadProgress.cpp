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
  f("m_SegmentSprite", m_SegmentSprite);
  f("m_SegmentsCount", m_SegmentsCount);
  f("m_Radius", m_Radius);
  f("m_SegmentScale", m_SegmentScale);
  f("m_SegmentMinAlpha", m_SegmentMinAlpha);
  f("m_SegmentMaxAlpha", m_SegmentMaxAlpha);
  f("m_UpdateDelay", m_UpdateDelay);
}

void DownloadSpinner::OnCreate() {
  for (int i = 0; i < m_SegmentsCount; ++i) {
    float angle = static_cast<float>(i) * 2 * kPi / static_cast<float>(m_SegmentsCount);
    Ref<SceneObject> segment = SceneObject::Create("Segment", &Owner());
    segment->SetLocalPosition(OnCircle(angle, m_Radius));
    segment->SetLocalEulerAngles({0, 0, angle * kRadToDeg + 90});
    segment->SetLocalScale(m_SegmentScale);
    m_SegmentRenderers.push_back(segment->Add<SpriteRenderer>());
    m_SegmentRenderers.back()->SetSprite(m_SegmentSprite);
  }
  ApplyBrightness();
}

void DownloadSpinner::OnFrame() {
  m_TimeSinceLastUpdate += Time::DeltaTime();
  if (m_TimeSinceLastUpdate < m_UpdateDelay) return;
  m_TimeSinceLastUpdate = 0;
  m_FirstHighlightedSegmentIndex = (m_FirstHighlightedSegmentIndex + 1) % (m_SegmentsCount + 1);
  ApplyBrightness();
}

void DownloadSpinner::SetAlpha(float alpha) {
  m_GlobalAlpha = alpha;
  ApplyBrightness();
}

void DownloadSpinner::ApplyBrightness() {
  int index = m_FirstHighlightedSegmentIndex;
  for (const Ref<SpriteRenderer>& segment : m_SegmentRenderers) {
    float share = 1 - static_cast<float>(index) / static_cast<float>(m_SegmentsCount);
    float alpha = m_GlobalAlpha * LerpUnclamped(m_SegmentMinAlpha, m_SegmentMaxAlpha, share);
    segment->SetColor(segment->GetColor().WithAlpha(alpha));
    index = (index + 1) % (m_SegmentsCount + 1);
  }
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
  m_Progress = 0;
}

// Catches up with the source by a share a frame, and never goes back.
void DownloadRadialProgressBar::OnFrame() {
  float target = m_UpdateProgress ? Clamp01(m_UpdateProgress()) : 0;
  if (m_Progress < target) m_Progress = 0.104f * target + 0.896f * m_Progress;
  std::vector<Vector3> points;
  for (int i = 0; i < m_LineSegments; ++i) {
    float share = static_cast<float>(i) / static_cast<float>(m_LineSegments);
    points.push_back(OnCircle(m_StartAngleInDegrees * kDegToRad - 2 * kPi * m_Progress * share, m_Radius));
  }
  Line().SetPositions(std::move(points));
}

void DownloadRadialProgressBar::SetAlpha(float alpha) {
  Line().Style().SetColors({1, 1, 1, alpha}, {1, 1, 1, alpha});
}

}  // namespace VornaletBundle
