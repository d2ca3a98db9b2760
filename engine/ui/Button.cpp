/*
 * Turns a click or the operation "Press" into OnClick, but only while the button is enabled and
 * interactable.
 */
#include "engine/ui/Button.h"

namespace engine {

void Button::Fields(FieldVisitor& f) {
  Selectable::Fields(f);
  f("m_OnClick", OnClick);
  f.Operation("Press", this, &Button::Press);
}

void Button::OnPointerClick(PointerEvent&) { Press(); }

void Button::Press() {
  if (IsActiveAndEnabled() && IsInteractable()) OnClick();
}

}  // namespace engine
