/*
 * Writes a waiting screen's title on repaint, and keeps the dots running in an endless routine
 * that lasts from OnEnable to OnDisable.
 */
#include "framework/parents/screens/views/ActivityIndicatorView.h"

#include <algorithm>

#include "engine/ui/Text.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;

namespace MirelStore {

void ActivityIndicatorView::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_TitleText", m_TitleText);
}

void ActivityIndicatorView::Repaint() {
  AnimatedView::Repaint();
  if (!m_TitleText) return;
  if (TitleKey())
    m_TitleText->SetText(MirelLocalization::LocalizationUtil::GetString(TitleKey(), TitleDefault()));
  else
    m_TitleText->Owner().SetActive(false);
}

void ActivityIndicator::Fields(FieldVisitor& f) {
  f("m_Dots", m_Dots);
  f("m_InactiveColor", m_InactiveColor);
  f("m_ActivateColors", m_ActivateColors);
}

void ActivityIndicator::OnEnable() { m_Routine = StartRoutine(Run()); }
void ActivityIndicator::OnDisable() { StopRoutine(m_Routine); }

Routine ActivityIndicator::Run() {
  // Empty references go first, so the loop can use each dot without asking; leaving when none
  // remain also keeps the modulo below from dividing by zero.
  std::erase_if(m_Dots, [](const Ref<Graphic>& dot) { return !dot; });
  if (m_Dots.empty() || m_ActivateColors.empty()) co_return;
  for (const Ref<Graphic>& dot : m_Dots) dot->SetColor(m_InactiveColor);
  for (size_t i = 0;; i = (i + 1) % m_Dots.size()) {
    // With five dots and two colours, dot 0 takes colour 0 and dots 1 to 4 take colour 1.
    m_Dots[i]->SetColor(m_ActivateColors[std::min(i, m_ActivateColors.size() - 1)]);
    co_await Seconds(SecondsPerDot);
    m_Dots[i]->SetColor(m_InactiveColor);
  }
}

}  // namespace MirelStore
