/*
 * Raises the button's click as OnPressed and holds the touch dispatcher off for as long as the
 * component is enabled. OnEnable and OnDisable work as a pair through the remembered dispatcher
 * state.
 */
#include "app/menu/widget/CancelButton.h"

#include "engine/core/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/play/touch/TouchDispatcher.h"
#include "framework/texts/LocalizedStringReference.h"

using namespace engine;

namespace VornaletBundle {

void CancelButton::Fields(FieldVisitor& f) {
  f("m_CancelButton", m_CancelButton);
  f("m_Text", m_Text);
  f("m_LocalizedStringReference", m_LocalizedStringReference);
}

void CancelButton::OnEnable() {
  if (m_CancelButton) heard_.To(m_CancelButton->OnClick, this, &CancelButton::Pressed);
  if (Ref<MirelTouch::TouchDispatcher> dispatcher = MirelTouch::TouchDispatcher::Instance()) {
    // Remembered so that OnDisable doesn't switch on a dispatcher that was already off before the
    // question appeared.
    m_WasTouchDispatcherEnabled = dispatcher->Enabled();
    dispatcher->SetEnabled(false);
  }
  if (m_LocalizedStringReference && m_Text)
    m_Text->SetText(m_LocalizedStringReference->GetString("DownloadButton.Text.Cancel", "Cancel download"));
}

void CancelButton::OnDisable() {
  // Ends the listening here because each OnEnable starts it anew.
  heard_.End();
  if (Ref<MirelTouch::TouchDispatcher> dispatcher = MirelTouch::TouchDispatcher::Instance();
      dispatcher && m_WasTouchDispatcherEnabled)
    dispatcher->SetEnabled(true);
}

}  // namespace VornaletBundle
