/*
 * Switching the component on or off, or choosing another mode, sets no size itself but marks the
 * rectangle as changed. The size is written in Fit, one axis at a time.
 */
#include "engine/ui/ContentSizeFitter.h"

namespace engine {

void ContentSizeFitter::Fields(FieldVisitor& f) {
  f("m_HorizontalFit", m_HorizontalFit);
  f("m_VerticalFit", m_VerticalFit);
}

void ContentSizeFitter::OnEnable() { UiLayout::MarkChanged(GetRectTransform()); }
void ContentSizeFitter::OnDisable() { UiLayout::MarkChanged(GetRectTransform()); }

void ContentSizeFitter::OnLoaded() {
  if (Owner().IsActive()) UiLayout::MarkChanged(GetRectTransform());
}

void ContentSizeFitter::SetHorizontalFit(FitMode fit) {
  m_HorizontalFit = fit;
  UiLayout::MarkChanged(GetRectTransform());
}

void ContentSizeFitter::SetVerticalFit(FitMode fit) {
  m_VerticalFit = fit;
  UiLayout::MarkChanged(GetRectTransform());
}

// An unconstrained axis returns before its sizes are asked for and keeps its size. With a minimum
// of 40 and a preferred size of 120, kMinSize sets 40 and kPreferredSize 120.
void ContentSizeFitter::Fit(Axis axis, FitMode fit) {
  if (fit == FitMode::kUnconstrained) return;
  LayoutSizes sizes = UiLayout::SizesOf(GetRectTransform(), axis);
  GetRectTransform().SetSize(axis, fit == FitMode::kMinSize ? sizes.min : sizes.preferred);
}

}  // namespace engine
