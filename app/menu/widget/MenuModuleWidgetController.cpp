/*
 * Joins one download item to the play button widget. Enable binds both and asks the item for a
 * refresh; from then on the item's events choose the icon, and presses start, cancel or play
 * according to state. Slow changes go through named routines, so a short refresh or a download
 * that has barely begun doesn't make the icon flicker. Disable undoes all this but remembers the
 * item for the next OnEnable.
 */
#include "app/menu/widget/MenuModuleWidgetController.h"

#include "engine/core/Fields.h"

using namespace engine;
using MirelContentDownloader::DownloadError;
using WidgetState = VornaletBundle::MenuModuleWidget::State;

namespace VornaletBundle {

// Each key names one routine, so that it can be stopped or replaced without touching the others.
static constexpr const char *kHideError = "DoHideErrorIconAfterDelay",
                            *kShowDownloading = "DoShowDownloadingIconAfterProgress",
                            *kShowRefreshing = "DoShowRefreshingIconAfterDelay";

void MenuModuleWidgetController::Fields(FieldVisitor& f) {
  f("m_PlayButtonWidget", m_PlayButtonWidget);
  f("m_DownloadErrorIconDelay", m_DownloadErrorIconDelay);
  f("m_DownloadProgressThreshold", m_DownloadProgressThreshold);
  f("m_DownloadRefreshingIconDelay", m_DownloadRefreshingIconDelay);
  f("m_Bouncer", m_Bouncer);
}

// --- Binding

void MenuModuleWidgetController::OnEnable() {
  // Disable empties m_DownloadItem but not m_ConfiguredItem, so the widget comes back with the
  // same item.
  if (m_ConfiguredItem) Enable(m_ConfiguredItem);
}
void MenuModuleWidgetController::OnDisable() { Disable(); }

void MenuModuleWidgetController::Bind() {
  // Makes a repeated Bind harmless: without it each event would be answered twice.
  Unbind();
  if (m_PlayButtonWidget) {
    heard_.To(m_PlayButtonWidget->OnMainButtonPressed, this,
              &MenuModuleWidgetController::OnMainButtonPressed);
    heard_.To(m_PlayButtonWidget->OnMainButtonLongPressed, this,
              &MenuModuleWidgetController::OnMainButtonLongPressed);
    heard_.To(m_PlayButtonWidget->OnCancelButtonPressed, this,
              &MenuModuleWidgetController::OnCancelButtonPressed);
    heard_.To(m_PlayButtonWidget->OnCancelButtonResigned, this,
              &MenuModuleWidgetController::HideCancelButton);
  }
  if (m_DownloadItem) {
    heard_.To(m_DownloadItem->OnRefreshStateChange, this,
              &MenuModuleWidgetController::OnDownloadItemRefreshed);
    heard_.To(m_DownloadItem->OnDownloadStateChange, this,
              &MenuModuleWidgetController::OnDownloadItemStateChange);
    heard_.To(m_DownloadItem->OnError, this, &MenuModuleWidgetController::OnDownloadItemError);
  }
}

void MenuModuleWidgetController::Unbind() { heard_.End(); }

void MenuModuleWidgetController::Enable(DownloadItem* item) {
  // Must run before the item is exchanged, while m_DownloadItem still names the one that was
  // listened to.
  if (m_DownloadItem != item) Unbind();
  m_DownloadItem = m_ConfiguredItem = item;
  Bind();
  if (m_PlayButtonWidget) {
    HideCancelButton();
    m_PlayButtonWidget->SetInteractionsEnabled(true);
    m_PlayButtonWidget->ResetIcon();
  }
  // An item that is already refreshing isn't asked again; its report arrives through the events
  // just bound.
  if (!item || item->State() == DownloadState::Refreshing) return;
  // Set before the request, so that a state change raised during the call is already taken as part
  // of this refresh.
  m_IsRefreshing = true;
  item->RequestRefresh();
}

void MenuModuleWidgetController::Disable() {
  Unbind();
  // The routines read m_DownloadItem and change the icon, so they end together with the binding.
  m_Coroutines.StopAllCoroutines();
  m_DownloadItem = nullptr;
  m_IsRefreshing = false;
  if (!m_PlayButtonWidget) return;
  m_PlayButtonWidget->SetInteractionsEnabled(false);
  HideCancelButton();
}

void MenuModuleWidgetController::SetIconColor(const Color& color) {
  if (m_PlayButtonWidget) m_PlayButtonWidget->SetIconColor(color);
}
void MenuModuleWidgetController::SetAlpha(float alpha) {
  if (m_PlayButtonWidget) m_PlayButtonWidget->SetAlpha(alpha);
}
void MenuModuleWidgetController::HideCancelButton() {
  if (m_PlayButtonWidget) m_PlayButtonWidget->HideCancelButton();
}

bool MenuModuleWidgetController::IsDownloading() const {
  // Wider than its name: every state but Complete and Unknown counts, so a queued or refreshing
  // item can be cancelled too.
  return m_DownloadItem && m_DownloadItem->State() != DownloadState::Complete &&
         m_DownloadItem->State() != DownloadState::Unknown;
}

// --- What the child does

void MenuModuleWidgetController::OnMainButtonPressed() {
  if (!m_PlayButtonWidget) return;
  // Judged by the icon on show and not by the item, so a press does what the child sees.
  WidgetState state = m_PlayButtonWidget->CurrentState();
  if (state == WidgetState::Play) return PlayAction();
  // Only a widget with nothing shown yet or with the download icon starts a download. While
  // queued, downloading or showing an error, a press does nothing.
  if (state != WidgetState::Unknown && state != WidgetState::Download) return;
  if (m_Bouncer) m_Bouncer->Bounce();
  if (m_DownloadItem) m_DownloadItem->RequestDownload();
}

void MenuModuleWidgetController::OnMainButtonLongPressed() {
  if (IsDownloading()) m_PlayButtonWidget->ShowCancelButton();
}

void MenuModuleWidgetController::OnCancelButtonPressed() {
  // The download may have finished while the question was open. Then nothing is cancelled, but the
  // question still goes away.
  if (IsDownloading()) m_DownloadItem->CancelDownload(false);
  HideCancelButton();
}

// --- What the download does

void MenuModuleWidgetController::OnDownloadItemRefreshed(DownloadItem* item) {
  // Cleared first, so later state changes are shown again whether or not the refresh failed.
  m_IsRefreshing = false;
  if (item->Error() == DownloadError::None) return ShowDownloadState(item->State());
  ShowError();
  // Cleared once the icon is up; the icon goes by its own delay and not by the item's error.
  item->ClearError();
}

// The end of its own refresh is reported by the refresh.
void MenuModuleWidgetController::OnDownloadItemStateChange(DownloadItem* item) {
  if (item->State() != DownloadState::Refreshing && m_IsRefreshing) return;
  // Once the download is over there is nothing left to cancel, so an open question is closed.
  if (!IsDownloading()) HideCancelButton();
  ShowDownloadState(item->State());
}

// A lost connection comes back by itself; nobody needs to be told.
void MenuModuleWidgetController::OnDownloadItemError(DownloadItem* item) {
  // Read before ClearError, since the action below still needs it.
  DownloadError error = item->Error();
  if (!IsDownloading()) HideCancelButton();
  if (error != DownloadError::LostWifi && error != DownloadError::LostInternet) DownloadErrorAction(error);
  item->ClearError();
}

// --- What is shown

void MenuModuleWidgetController::ShowDownloadState(DownloadState state) {
  // A delayed icon that belongs to the former state would otherwise replace the new one later. The
  // error's routine is left running, as it reads the item's state only when it ends.
  m_Coroutines.StopCoroutine(kShowDownloading);
  m_Coroutines.StopCoroutine(kShowRefreshing);
  bool active = Owner().IsActive();
  // The present icon stays for now; only a refresh that outlasts the delay changes it.
  if (state == DownloadState::Refreshing) {
    if (active) m_Coroutines.StartCoroutine(kShowRefreshing, ShowRefreshingIconAfterDelay());
  } else if (state == DownloadState::Downloading) {
    // Shows the queued icon until the progress passes the threshold. With a threshold of 0.05, a
    // download at 0.03 still looks queued.
    ShowDownloadIcon(DownloadState::Queued);
    if (active) m_Coroutines.StartCoroutine(kShowDownloading, ShowDownloadingIconAfterProgress());
  } else {
    ShowDownloadIcon(state);
  }
}

void MenuModuleWidgetController::ShowDownloadIcon(DownloadState state) {
  if (!m_PlayButtonWidget) return;
  // Read before the object is switched on, so a widget that was hidden gets its icon without
  // animation.
  bool animated = m_PlayButtonWidget->Owner().IsActive();
  m_PlayButtonWidget->Owner().SetActive(true);
  // Refreshing and all states not named here look queued.
  WidgetState shown = state == DownloadState::Unknown       ? WidgetState::Download
                      : state == DownloadState::Downloading ? WidgetState::Downloading
                      : state == DownloadState::Complete    ? WidgetState::Play
                                                            : WidgetState::Queued;
  m_PlayButtonWidget->ShowState(shown, animated);
  if (state == DownloadState::Downloading)
    m_PlayButtonWidget->SetDownloadProgress(
        {this, [this] { return m_DownloadItem ? m_DownloadItem->DownloadProgress() : 0.0f; }});
}

Routine MenuModuleWidgetController::ShowRefreshingIconAfterDelay() {
  co_await Seconds(m_DownloadRefreshingIconDelay);
  // Checked again because the refresh may have ended during the wait.
  if (m_DownloadItem && m_DownloadItem->State() == DownloadState::Refreshing)
    ShowDownloadIcon(DownloadState::Queued);
}

Routine MenuModuleWidgetController::ShowDownloadingIconAfterProgress() {
  // Waits without a time limit; ShowDownloadState or Disable ends it if the progress never gets
  // there.
  co_await Until([this] {
    return m_DownloadItem && m_DownloadItem->State() == DownloadState::Downloading &&
           m_DownloadItem->DownloadProgress() > m_DownloadProgressThreshold;
  });
  ShowDownloadIcon(DownloadState::Downloading);
}

void MenuModuleWidgetController::ShowError() {
  // A second error starts the delay anew, so its icon gets the full time.
  m_Coroutines.StopCoroutine(kHideError);
  m_Coroutines.StartCoroutine(kHideError, HideErrorIconAfterDelay());
  if (!m_PlayButtonWidget) return;
  bool animated = m_PlayButtonWidget->Owner().IsActive();
  m_PlayButtonWidget->Owner().SetActive(true);
  m_PlayButtonWidget->ShowState(WidgetState::Error, animated);
}

Routine MenuModuleWidgetController::HideErrorIconAfterDelay() {
  co_await Seconds(m_DownloadErrorIconDelay);
  // Goes back to what the item is doing by then, not to the icon from before the error.
  if (m_DownloadItem) ShowDownloadIcon(m_DownloadItem->State());
}

}  // namespace VornaletBundle
