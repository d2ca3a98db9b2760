/*
 * Widens a layout group's spacing along a curve, puts it back and starts over. OnStart finds the
 * group and notes its spacing at rest; OnFrame starts Bounce again whenever the last one is over.
 */
#include "framework/pictures/spare/LayoutGroupAnimationBehaviour.h"

#include "engine/core/Time.h"

using namespace engine;

namespace MirelUI {

void LayoutGroupAnimationBehaviour::Fields(FieldVisitor& f) {
  f("m_TimeBeforeBounce", m_TimeBeforeBounce);
  f("m_BounceDuration", m_BounceDuration);
  f("m_AnimationCurve", m_AnimationCurve);
  f("m_BounceDistance", m_BounceDistance);
  f("m_HorizontalOrVerticalLayoutGroup", m_HorizontalOrVerticalLayoutGroup);
}

void LayoutGroupAnimationBehaviour::OnStart() {
  if (!m_HorizontalOrVerticalLayoutGroup)
    m_HorizontalOrVerticalLayoutGroup = Get<HorizontalOrVerticalLayoutGroup>();
  if (m_HorizontalOrVerticalLayoutGroup) StartingWidth = m_HorizontalOrVerticalLayoutGroup->Spacing();
}

void LayoutGroupAnimationBehaviour::OnFrame() {
  if (m_HorizontalOrVerticalLayoutGroup && !m_Bounce.Running()) m_Bounce = StartRoutine(Bounce());
}

Routine LayoutGroupAnimationBehaviour::Bounce() {
  co_await Seconds(m_TimeBeforeBounce);
  for (float time = 0; time < m_BounceDuration; time += Time::DeltaTime()) {
    float share = m_AnimationCurve(time / m_BounceDuration);
    // Counted from the spacing at rest, so bounces don't add up: 20 at rest, a share of 0.5 and a
    // distance of 10 give 25.
    m_HorizontalOrVerticalLayoutGroup->SetSpacing(StartingWidth + share * m_BounceDistance);
    co_await NextFrame();
  }
  // The loop ends before the curve is read at 1, so the rest is set outright.
  m_HorizontalOrVerticalLayoutGroup->SetSpacing(StartingWidth);
}

}  // namespace MirelUI
