/*
 * Picks the scene that follows a start. Once its transition in is over, it goes either straight to
 * the treasure scene or into the store's onboarding, whose callbacks lead on to the title or the
 * menu. The menu route first lets a deep link choose, then looks for a treasure again. The routes
 * to treasure, title and menu all end in GoTo, which turns touches back on.
 */
#include "app/scenes/OnboardingSceneController.h"

#include "app/MenuHelperUtility.h"
#include "app/deeplinks/DeepLinkService.h"
#include "app/services/VornaletBundleServicesManager.h"
#include "app/store/VornaletBundleStoreFacade.h"
#include "engine/core/Fields.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "framework/play/navigation/SceneTransition.h"

using namespace engine;

namespace VornaletBundle {

void OnboardingSceneController::Fields(FieldVisitor& f) {
  SimpleFlowSceneController::Fields(f);
  f("_DeprecatedGameMusicPlayerPrefsKeys", _DeprecatedGameMusicPlayerPrefsKeys);
  f("m_MenuScene", m_MenuScene);
  f("m_TitleScene", m_TitleScene);
  f("m_TreasureRevealScene", m_TreasureRevealScene);
  f("m_MenuModuleLibraryInfo", m_MenuModuleLibraryInfo), f("m_Behind", m_Behind);
}

void OnboardingSceneController::OnReset() {
  SimpleFlowSceneController::OnReset();
  _DeprecatedGameMusicPlayerPrefsKeys = {
      "hushwick_music_enabled", "gizmoro_music_enabled",    "drivlo_music_enabled",
      "simmerly_music",         "rollmira_music_enabled",   "periodo_music",
      "greenvat_music_enabled", "facelet_music_enabled",    "creakhall_music_enabled",
      "wildmere_music",         "critterdoc_music_enabled", "tracklet_music_enabled"};
}

void OnboardingSceneController::OnStart() {
  UpdateGameMusicSettings();
  VornaletBundleServicesManager::Instance()->InitializeServices();
}

// Runs once per installation in effect: as soon as the common key exists, the old ones are no
// longer read. An old switch counts as off only if it is stored as 0, so a game never played does
// not count. With the default list of twelve, six stored zeros turn the common music off, while
// five leave it on.
void OnboardingSceneController::UpdateGameMusicSettings() {
  constexpr int kMinGamesWithDisabledMusic = 6;
  if (Preferences::Has(kGameMusicKey)) return;
  int disabled = 0;
  for (const std::string& key : _DeprecatedGameMusicPlayerPrefsKeys)
    disabled += Preferences::Has(key) && Preferences::GetInt(key, 1) == 0;
  Preferences::SetInt(kGameMusicKey, disabled >= kMinGamesWithDisabledMusic ? 0 : 1);
}

// --- Where to go

// Without parents' screens there is nothing to see here, nor to fade.
static void Skip(MirelNavigation::SceneTransition* transition) {
  if (transition) transition->Duration = 0;
}
void OnboardingSceneController::OnSceneWillTransitionIn(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneWillTransitionIn(controller, transition);
  Skip(transition);
}
void OnboardingSceneController::OnSceneWillTransitionOut(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneWillTransitionOut(controller, transition);
  // The fade keeps its length only if SetPaused has shown m_Behind, or it was active anyway;
  // otherwise there is nothing to fade out from.
  if (!m_Behind || !m_Behind->IsActive()) Skip(transition);
}

void OnboardingSceneController::SetPaused(bool paused) {
  isPaused_ = paused;
  if (paused && m_Behind) m_Behind->SetActive(true);
}

void OnboardingSceneController::OnSceneDidTransitionIn(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  HasTreasure() ? NavigateToTreasureReveal() : OpenAndGoToStoreOnboarding();
}

// A first run, or an account still to be asked to get started, hides the treasure here, so the
// onboarding comes first. GoOn looks for the module without that condition and so still finds it
// afterwards.
bool OnboardingSceneController::HasTreasure() const {
  // Parents come first on the first start; its chest comes after them.
  MirelStore::IStoreModel& store = *VornaletBundleStoreFacade::Instance().StoreModel();
  bool asksToGetStarted = store.IsFirstStoreRun() || store.Account().ShouldDisplayGetStarted();
  return !asksToGetStarted && m_MenuModuleLibraryInfo && m_MenuModuleLibraryInfo->GetUndiscoveredModule();
}

// Undoes the touch lock that OpenAndGoToStoreOnboarding sets; a new way out that bypasses this
// must enable touches itself.
void OnboardingSceneController::GoTo(const SceneReference& scene) {
  SetTouchAreasEnabled(true);
  NavigateToScene(scene);
}

void OnboardingSceneController::OpenAndGoToStoreOnboarding() {
  SetTouchAreasEnabled(false);
  Action menu{this, &OnboardingSceneController::TryNavigateToMenu};
  Action title{this, &OnboardingSceneController::NavigateToTitle};
  // The first action depends on how the app was started, menu or title; the second is the menu
  // route in either case.
  VornaletBundleStoreFacade::Instance().OpenAndGoToOnBoarding(
      "Onboarding.Start", Device::StartWay() == StartWay::kMenu ? menu : title, menu);
}

void OnboardingSceneController::TryNavigateToMenu() {
  // A link with a destination goes to the menu with that request and passes over the treasure;
  // without one, GoOn decides.
  DeepLinkService::Follow({this, &OnboardingSceneController::NavigateToModule},
                          {this, &OnboardingSceneController::GoOn});
}
void OnboardingSceneController::GoOn() {
  bool isTreasure = m_MenuModuleLibraryInfo && m_MenuModuleLibraryInfo->GetUndiscoveredModule();
  isTreasure ? NavigateToTreasureReveal() : NavigateToMenu();
}
void OnboardingSceneController::NavigateToModule(const std::string& destination) {
  MenuHelperUtility::Request(destination);
  NavigateToMenu();
}

}  // namespace VornaletBundle
