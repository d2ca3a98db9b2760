/*
 * Runs the error scene: it turns the navigator's last content error into a message and offers the
 * ways on, retry or close. OnStart wires the buttons and sets the text; Retry and Close then ask
 * the navigator whether the move is possible before they start it.
 */
#include "framework/app/ways/NavigateToSceneControllers.h"

#include "engine/core/Fields.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/texts/LocalizedStringReference.h"

using namespace engine;

namespace VornaletApp {

void NavigateToErrorSceneController::Fields(FieldVisitor& f) {
  f("m_TextHighlightColor", m_TextHighlightColor);
  f("m_CloseButton", m_CloseButton);
  f("m_RetryButton", m_RetryButton);
  f("m_ErrorText", m_ErrorText);
  f("m_LocalizedStringReference", m_LocalizedStringReference);
}

void NavigateToErrorSceneController::OnStart() {
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  // Without a navigator the buttons stay unwired and the text unchanged.
  if (!navigator) return;
  if (m_CloseButton) m_CloseButton->OnClick.Add(this, &NavigateToErrorSceneController::Close);
  if (m_RetryButton) m_RetryButton->OnClick.Add(this, &NavigateToErrorSceneController::Retry);
  SetText(TextFor(navigator->ContentLoaderError()));
}

// Starts from the general message and replaces key and text together for the known errors.
// RunOutOfDiskSpace, for instance, looks up
// "NavigateToErrorSceneController.Error.Text.LowDiskSpace". The English text is handed to
// GetString along with the key, and is returned directly when no string reference is set.
std::string NavigateToErrorSceneController::TextFor(ContentLoaderError error) const {
  const char *key = "Default", *text = "Something went wrong. Please try again!";
  if (error == ContentLoaderError::NoWifi) {
    key = "OdrErrorNoWiFi";
    text = "Please turn on WiFi to continue downloading!";
  }
  if (error == ContentLoaderError::NoInternet) {
    key = "OdrErrorNoInternet";
    text = "Oops. No internet connection!";
  }
  if (error == ContentLoaderError::RunOutOfDiskSpace) {
    key = "LowDiskSpace";
    text = "No space left. Try clearing some unused apps!";
  }
  return m_LocalizedStringReference
             ? m_LocalizedStringReference->GetString(
                   std::string("NavigateToErrorSceneController.Error.Text.") + key, text)
             : text;
}

void NavigateToErrorSceneController::SetText(const std::string& text) {
  if (m_ErrorText)
    m_ErrorText->SetText(MirelStore::TextUtil::ReplaceBoldInString(text, m_TextHighlightColor, true));
}

void NavigateToErrorSceneController::Retry() {
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  // Checked before the listeners are cleared, so a refused press leaves the button working for
  // another try. The check and the move must be given the same arguments.
  if (!navigator || !navigator->CanNavigateToContent(navigator->ContentInfo(), false)) return;
  // Removes all the button's listeners, so a second press can't start the move twice.
  if (m_RetryButton) m_RetryButton->OnClick.Clear();
  navigator->NavigateToContent(navigator->ContentInfo(), false);
}

void NavigateToErrorSceneController::Close() {
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  bool isAway = navigator && (navigator->State() == ProjectNavigatorState::Error ||
                              navigator->State() == ProjectNavigatorState::Content);
  // Leaves the button wired while the navigator is busy or can't go back, so the player can press
  // again later.
  if (!isAway || navigator->IsBusy() || !navigator->CanNavigateToProject()) return;
  if (m_CloseButton) m_CloseButton->OnClick.Clear();
  navigator->NavigateToProject();
}

}  // namespace VornaletApp
