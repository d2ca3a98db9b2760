/*
 * Shows the state it is told and passes on what the child does with its two buttons. ShowState
 * picks an icon and leaves the change to the transition component, while the buttons' events are
 * raised again as the widget's own. It decides nothing about downloads itself.
 */
#include "app/menu/widget/MenuModuleWidget.h"

#include "app/menu/widget/DownloadProgress.h"
#include "engine/core/Fields.h"

using namespace engine;

namespace VornaletBundle {

void MenuModuleWidget::Fields(FieldVisitor& f) {
  f("m_DownloadIcon", m_DownloadIcon);
  f("m_QueuedIcon", m_QueuedIcon);
  f("m_DownloadingIcon", m_DownloadingIcon);
  f("m_PlayIcon", m_PlayIcon);
  f("m_ErrorIcon", m_ErrorIcon);
  f("m_RemovalIcon", m_RemovalIcon);
}

void MenuModuleWidget::OnCreate() {
  // Inactive objects are searched too, as the cancel button is shown and hidden by switching its
  // object. Either button may be missing.
  m_MenuModuleButton = GetBelow<MenuModuleButton>(Inactive::kInclude);
  m_CancelButton = GetBelow<CancelButton>(Inactive::kInclude);
  if (m_MenuModuleButton) {
    m_MenuModuleButton->OnPressed.Add({this, [this] { OnMainButtonPressed(); }});
    m_MenuModuleButton->OnLongPressed.Add({this, [this] { OnMainButtonLongPressed(); }});
  }
  if (m_CancelButton) {
    m_CancelButton->OnPressed.Add({this, [this] { OnCancelButtonPressed(); }});
    m_CancelButton->OnResigned.Add({this, [this] { OnCancelButtonResigned(); }});
  }
}

void MenuModuleWidget::ShowState(State state, bool animated) {
  // Recorded at once, so CurrentState already names the new state while the icon may still be
  // changing.
  m_CurrentState = state;
  // Unknown and Download both end at the download icon.
  const Icon& icon = state == State::Queued        ? m_QueuedIcon
                     : state == State::Downloading ? m_DownloadingIcon
                     : state == State::Play        ? m_PlayIcon
                     : state == State::Error       ? m_ErrorIcon
                     : state == State::Removal     ? m_RemovalIcon
                                                   : m_DownloadIcon;
  Transition().TransitionToIcon(icon.Get(), animated);
}

// Leaves m_CurrentState as it is, so a press after it is still judged by the state last shown.
void MenuModuleWidget::ResetIcon() { Transition().ResetTransition(); }

void MenuModuleWidget::SetInteractionsEnabled(bool enabled) {
  if (m_MenuModuleButton) m_MenuModuleButton->SetEnabled(enabled);
}
void MenuModuleWidget::ShowCancelButton() {
  if (m_CancelButton) m_CancelButton->Owner().SetActive(true);
}
void MenuModuleWidget::HideCancelButton() {
  if (m_CancelButton) m_CancelButton->Owner().SetActive(false);
}

void MenuModuleWidget::SetIconColor(const Color& color) {
  // The error and removal icons are left out and keep their own colours; SetAlpha reaches all six.
  for (const Icon& icon : {m_PlayIcon, m_DownloadIcon, m_QueuedIcon, m_DownloadingIcon})
    if (icon) icon->SetBackgroundColor(color);
}
void MenuModuleWidget::SetAlpha(float alpha) {
  for (const Icon& icon :
       {m_DownloadIcon, m_QueuedIcon, m_DownloadingIcon, m_PlayIcon, m_ErrorIcon, m_RemovalIcon})
    if (icon) icon->SetAlpha(alpha);
}
void MenuModuleWidget::SetDownloadProgress(Delegate<float()> progress) {
  // The bar is found even while its icon is inactive. A widget without one drops the progress
  // source.
  if (Ref<DownloadRadialProgressBar> bar = GetBelow<DownloadRadialProgressBar>(Inactive::kInclude))
    bar->SetUpdateProgress(std::move(progress));
}

}  // namespace VornaletBundle
