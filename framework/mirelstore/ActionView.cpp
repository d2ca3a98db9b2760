/*
 * Fills a dialog's texts and wires its buttons whenever it is repainted. Subclasses supply the
 * texts, the owner supplies CloseAction and PrimaryAction, and clicks reach these through
 * InvokeIfNotBusy.
 */
#include "framework/mirelstore/ActionView.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace MirelStore {

void ActionView::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_BodyText", m_BodyText), f("m_PrimaryButtonText", m_PrimaryButtonText);
  f("m_CloseButton", m_CloseButton), f("m_OverlayCloseButton", m_OverlayCloseButton);
  f("m_PrimaryButton", m_PrimaryButton);
}

void ActionView::Bind(const Ref<Button>& button, void (ActionView::*handler)()) {
  if (!button) return;
  // Repaint may run more than once; without clearing first, one click would call the handler
  // several times. Listeners that others added to this button go too.
  button->OnClick.Clear();
  button->OnClick.Add(this, handler);
}

void ActionView::Repaint() {
  AnimatedView::Repaint();
  auto show = [](const Ref<Text>& where, const std::string& text) {
    if (where && !text.empty()) where->SetText(text);
  };
  show(m_BodyText, GetBodyText());
  show(m_PrimaryButtonText, GetPrimaryButtonText());
  Bind(m_CloseButton, &ActionView::DispatchCloseAction);
  // The overlay around the dialog closes it just as the close button does.
  Bind(m_OverlayCloseButton, &ActionView::DispatchCloseAction);
  Bind(m_PrimaryButton, &ActionView::DispatchPrimaryAction);
}

}  // namespace MirelStore
