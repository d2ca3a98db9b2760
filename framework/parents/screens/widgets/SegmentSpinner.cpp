/*
 * Builds a ring of segments once and then lets a bright spot travel round it. The start creates
 * the segments and hands each to the subclass; from then on OnFrame counts time, and each step
 * moves one stored index, from which the alpha of all segments is worked out anew. UpdateAlpha
 * does nothing until the segments exist, so it may be called earlier.
 */
#include "framework/parents/screens/widgets/SegmentSpinner.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "engine/scene/World.h"

using namespace engine;

namespace MirelStore {

void SegmentSpinner::Fields(FieldVisitor& f) {
  f("m_SegmentsCount", m_SegmentsCount);
  f("m_Radius", m_Radius);
  f("m_SegmentScale", m_SegmentScale);
  f("m_SegmentMinAlpha", m_SegmentMinAlpha);
  f("m_SegmentMaxAlpha", m_SegmentMaxAlpha);
  f("m_UpdateDelay", m_UpdateDelay);
  f("m_GlobalAlpha", m_GlobalAlpha);
}

void SegmentSpinner::CreateSpinner() {
  for (int i = 0; i < m_SegmentsCount; ++i) {
    float angle = static_cast<float>(i) * 2 * kPi / static_cast<float>(m_SegmentsCount);
    Ref<SceneObject> segment = SceneObject::Create("Segment", &Owner());
    segment->SetLayer(Owner().Layer());
    AddSegment(*segment);
    segment->SetLocalPosition({m_Radius * std::cos(angle), m_Radius * std::sin(angle), 0});
    // Segment 3 of 12 has an angle of 90 degrees: it sits at (0, radius) and is turned by 180.
    segment->SetLocalEulerAngles({0, 0, angle * kRadToDeg + 90});
    segment->SetLocalScale(m_SegmentScale);
  }
  m_HasSegments = true;
  UpdateAlpha();
}

void SegmentSpinner::OnFrame() {
  if (m_TimeSinceLastUpdate < m_UpdateDelay) {
    m_TimeSinceLastUpdate += Time::DeltaTime();
    return;
  }
  m_TimeSinceLastUpdate = 0;
  UpdateSpinner();
}

void SegmentSpinner::UpdateSpinner() {
  // There is one position more than there are segments: with 12 the index runs from 0, the
  // brightest, to 12, the dimmest.
  m_FirstHighlightedSegmentIndex = (m_FirstHighlightedSegmentIndex + 1) % (m_SegmentsCount + 1);
  UpdateAlpha();
}

void SegmentSpinner::UpdateAlpha() {
  if (!m_HasSegments) return;
  int index = m_FirstHighlightedSegmentIndex;
  for (int i = 0; i < m_SegmentsCount; ++i) {
    float share = 1 - static_cast<float>(index) / static_cast<float>(m_SegmentsCount);
    SetSegmentAlpha(i, m_GlobalAlpha * LerpUnclamped(m_SegmentMinAlpha, m_SegmentMaxAlpha, share));
    index = (index + 1) % (m_SegmentsCount + 1);
  }
}

}  // namespace MirelStore
