/*
 * Runs the title scene around three ways out: the start button, a deep link and the parents' area.
 * Transitions switch the touch blocker and prepare the product promo before it is shown. Opening
 * the parents' area silences the title and disables its touches, and CompleteAction puts all of
 * that back when the area closes. Links are looked for both when the scene has come in and when
 * the app resumes.
 */
#include "app/scenes/TitleSceneController.h"

#include "app/MenuHelperUtility.h"
#include "app/deeplinks/DeepLinkService.h"
#include "app/services/VornaletBundleServicesManager.h"
#include "app/store/VornaletBundleStoreFacade.h"
#include "engine/core/Fields.h"
#include "engine/device/Preferences.h"
#include "engine/ui/EventSystem.h"
#include "engine/video/VideoPlayer.h"
#include "framework/device/VersionDisplayUtil.h"
#include "framework/parents/area/ParentsAreaButtonController.h"
#include "framework/parents/promo/ProductPromoController.h"
#include "framework/play/sounds/AudioPlayer.h"

using namespace engine;

namespace VornaletBundle {

void TitleSceneController::Fields(FieldVisitor& f) {
  VornaletApp::TitleSceneController::Fields(f);
  f("m_ParentsAreaButtonController", m_ParentsAreaButtonController);
  f("m_ProductPromoController", m_ProductPromoController);
  f("m_VideoPlayer", m_VideoPlayer);
  f("m_AlphaBlocker", m_AlphaBlocker);
}

void TitleSceneController::OnStart() {
  VornaletApp::TitleSceneController::OnStart();
  Owner().GetOrAdd<MirelVersionUtil::VersionDisplayUtil>();
  VornaletBundleServicesManager::Instance()->InitializeServices();
  // Everything below needs the button, so a title without one ends here; set-up that has nothing
  // to do with it belongs above this line.
  if (!m_ParentsAreaButtonController) return;
  m_ParentsAreaButtonController->ClickedAction = {this, &TitleSceneController::OpenParentsArea};
  m_ParentsAreaButtonController->Show();
}

// --- Transitions

void TitleSceneController::ToggleAlphaBlocker(bool isActive) {
  if (m_AlphaBlocker) m_AlphaBlocker->SetActive(isActive);
}
void TitleSceneController::OnSceneWillTransitionIn(Controller* controller, Transition* transition) {
  VornaletApp::TitleSceneController::OnSceneWillTransitionIn(controller, transition);
  // Has to come before OnSceneDidTransitionIn shows the promo, and before CompleteAction, which
  // calls IsEnabledFunc without checking that it is set.
  InitializeProductPromo();
  ToggleAlphaBlocker(false);
}
void TitleSceneController::OnSceneDidTransitionIn(Controller* controller, Transition* transition) {
  VornaletApp::TitleSceneController::OnSceneDidTransitionIn(controller, transition);
  HandleNavigateToDeepLink();
  if (m_ProductPromoController) m_ProductPromoController->Show(true, true);
}
void TitleSceneController::OnSceneWillTransitionOut(Controller* controller, Transition* transition) {
  VornaletApp::TitleSceneController::OnSceneWillTransitionOut(controller, transition);
  ToggleAlphaBlocker(true);
}

// The other buttons are dead from now on, not only once the music has faded.
void TitleSceneController::StopMusicAndNavigateToNextScene() {
  ToggleAlphaBlocker(true);
  if (Ref<EventSystem> events = EventSystem::Current()) events->LiftAll();
  VornaletApp::TitleSceneController::StopMusicAndNavigateToNextScene();
}

// --- Other apps of the makers

void TitleSceneController::InitializeProductPromo() {
  if (!m_ProductPromoController) return;
  m_ProductPromoController->IsEnabledFunc = [] {
    // The same key that the content model's data provider returns from ShowBundlePromosKey, so the
    // two must change together. With nothing stored the default of 1 counts as enabled. It is read
    // afresh on each call, so a change in the parents' area shows at once.
    return Preferences::GetInt("ParentsArea.ShowBundlePromos", 1) > 0;
  };
  m_ProductPromoController->OpenAction = [this](const MirelCore::SceneReference& scene) {
    NavigateToScene(scene);
  };
}

// --- Links

void TitleSceneController::OnPause(bool paused) {
  // Catches a link that came while the app was paused, when no transition in will follow to look
  // for it.
  if (!paused) HandleNavigateToDeepLink();
}

void TitleSceneController::HandleNavigateToDeepLink() {
  if (DeepLinkService::CanNavigateToDeepLink())
    DeepLinkService::Follow({this, &TitleSceneController::NavigateToContentAction},
                            {this, &TitleSceneController::GoOn});
}

void TitleSceneController::NavigateToContentAction(const std::string& destination) {
  // The request is handed over before the navigation starts, so it is already there when the next
  // scene comes up.
  MenuHelperUtility::Request(destination);
  NavigateToNextScene();
}

// --- The parents' area

void TitleSceneController::OpenParentsArea() {
  // Whatever is hidden, paused, muted or disabled here has its counterpart in CompleteAction; a
  // step added to one needs its opposite in the other.
  if (m_ParentsAreaButtonController) m_ParentsAreaButtonController->Hide();
  DisableAllTouchAreas();
  ToggleTitleMusicPauseState(true);
  ToggleVideoAudio(true);
  Action complete{this, &TitleSceneController::CompleteAction};
  // The actions go by position, in the order of ParentsAreaActions: close, close and continue,
  // sign out, go to content. Both ways of closing restore the title.
  VornaletBundleStoreFacade::Instance().OpenAndGoToParentsArea(
      "Title", {complete,
                complete,
                {this, &TitleSceneController::SignOutAction},
                {this, &TitleSceneController::NavigateToContentAction}});
}

void TitleSceneController::CompleteAction() {
  if (m_ParentsAreaButtonController) m_ParentsAreaButtonController->Show();
  // The promo setting may have been switched off while the area was open, so it is asked again.
  // This only hides the promo; showing it is left to the transition in.
  if (m_ProductPromoController && !m_ProductPromoController->IsEnabledFunc())
    m_ProductPromoController->Hide();
  ToggleTitleMusicPauseState(false);
  ToggleVideoAudio(false);
  EnableAllTouchAreas();
}

void TitleSceneController::ToggleTitleMusicPauseState(bool isPaused) {
  if (!MusicPlayer()) return;
  isPaused ? MusicPlayer()->Source().Pause() : MusicPlayer()->Source().Resume();
}

void TitleSceneController::ToggleVideoAudio(bool isMuted) {
  if (m_VideoPlayer) m_VideoPlayer->SetMute(isMuted);
}

void TitleSceneController::SignOutAction() {
  // A false result means that no navigation follows, so the title must be made usable again.
  // Otherwise it stays silent and locked while the app leaves it.
  if (!VornaletBundleStoreFacade::Instance().NavigateAfterSignOut()) CompleteAction();
}

}  // namespace VornaletBundle
