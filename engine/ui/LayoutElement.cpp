/*
 * Holds the sizes and priority that an object states for its layout, and reports to UiLayout when
 * it is enabled, disabled or loaded.
 */
#include "engine/ui/LayoutElement.h"

namespace engine {

void LayoutElement::Fields(FieldVisitor& f) {
  f("m_IgnoreLayout", m_IgnoreLayout);
  f("m_MinWidth", m_MinWidth);
  f("m_MinHeight", m_MinHeight);
  f("m_PreferredWidth", m_PreferredWidth);
  f("m_PreferredHeight", m_PreferredHeight);
  f("m_FlexibleWidth", m_FlexibleWidth);
  f("m_FlexibleHeight", m_FlexibleHeight);
  f("m_LayoutPriority", m_LayoutPriority);
}

void LayoutElement::OnEnable() { MarkChanged(); }
void LayoutElement::OnDisable() { MarkChanged(); }
void LayoutElement::OnLoaded() { MarkChanged(); }

void LayoutElement::MarkChanged() {
  // Nothing is reported while the owner is inactive; OnEnable calls this again later.
  if (Owner().IsActive()) UiLayout::MarkChanged(GetRectTransform());
}

}  // namespace engine
