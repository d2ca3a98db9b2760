/*
 * Switches a scroll rectangle off while a form has the focus and on again when the focus is lost.
 */
#include "framework/parents/spare/DisableScrollOnFormFocus.h"

#include "engine/ui/ScrollRect.h"

using namespace engine;

namespace MirelStore {

void DisableScrollOnFormFocus::Fields(FieldVisitor& f) {
  f("m_FormInputNavigation", m_FormInputNavigation);
  f("m_ScrollRect", m_ScrollRect);
}

void DisableScrollOnFormFocus::OnStart() {
  // Without a form there is nothing to listen to, and the scroll rectangle is left as it is.
  if (!m_FormInputNavigation) return;
  m_FormInputNavigation->FormFocusGainedAction.Add({this, [this] { SetScrolling(false); }});
  m_FormInputNavigation->FormFocusLostAction.Add({this, [this] { SetScrolling(true); }});
}

void DisableScrollOnFormFocus::SetScrolling(bool scrolls) {
  if (m_ScrollRect) m_ScrollRect->SetEnabled(scrolls);
}

}  // namespace MirelStore
