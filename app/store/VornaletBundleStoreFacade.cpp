/*
 * Links the store's screens for parents to the app's onboarding and title scenes, and opens the
 * pop-up for failed downloads. A move to a scene passes through one check and one routine, which
 * first leaves an open module and waits until that has finished. After inactivity the facade also
 * listens to the scene navigator, so that the store's screens open on arrival and not before.
 */
#include "app/store/VornaletBundleStoreFacade.h"

#include "app/store/ErrorDownloadingView.h"
#include "app/store/VornaletOnboarding.h"
#include "engine/content/ContentPath.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/delivery/assets/SceneMap.h"
#include "framework/parents/screens/views/RootViewController.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/navigation/SceneTransition.h"

using namespace engine;
using MirelContentDownloader::DownloadError;
using MirelNavigation::FadeTransition;
using MirelNavigation::SceneNavigator;
using VornaletApp::ProjectNavigator;

namespace VornaletBundle {

VornaletBundleStoreFacade& VornaletBundleStoreFacade::Instance() {
  // The lambda runs on the first call alone, so Start() has returned before any caller gets the
  // reference.
  static VornaletBundleStoreFacade* instance = [] {
    auto* facade = new VornaletBundleStoreFacade;  // for the whole run
    facade->Start();
    return facade;
  }();
  return *instance;
}

VornaletBundleStoreFacade::VornaletBundleStoreFacade() {
  // "Title" becomes "startup/Title.scene" before it is turned into an asset path.
  auto scene = [](const char* name) {
    return MirelCore::SceneMap::GetSceneReference(
        ContentPath::ToAssetPath(std::string("startup/") + name + ".scene"));
  };
  m_BootstrapScene = scene("Bootstrap");
  m_OnboardingScene = scene("Onboarding");
  m_TitleScene = scene("Title");
}

std::unique_ptr<MirelStore::IAppModel> VornaletBundleStoreFacade::CreateAppModel() {
  return std::make_unique<VornaletBundleModel>();
}

void VornaletBundleStoreFacade::RegisterServices() {
  StoreFacade::RegisterServices();
  Factory().Register<MirelStore::OnboardingCoordinator, VornaletOnboardingCoordinator>();
  Factory()
      .Register<MirelBundleUserMigration::BundleUserMigrationCoordinator,
                VornaletBundleUserMigrationCoordinator>();
  // The store's screens are drawn over everything else.
  if (RootViewController() && RootViewController()->Camera()) RootViewController()->Camera()->depth = 10;
}

// --- The app's scenes

bool VornaletBundleStoreFacade::CanNavigateTo(const SceneReference& scene) const {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  // An empty reference, a missing navigator and a refusal by the navigator all count as no.
  if (scene.Empty() || !navigator || !navigator->CanNavigateToScene(scene)) return false;
  Ref<ProjectNavigator> project = ProjectNavigator::Instance();
  // Without content info there is no module to leave, so the project navigator has no say.
  return !project || !project->ContentInfo() || project->CanNavigateToProject();
}

bool VornaletBundleStoreFacade::NavigateAfterSignOut() {
  // Set before the check, so the flag stays set even when the onboarding can't be reached and the
  // result is false.
  StoreModel()->Account().SetShouldDisplayGetStarted(true);
  bool can = CanNavigateToAppOnboarding();
  if (can)
    NavigateToAppOnboarding();
  else
    Log::Warning("[Store] Could not navigate to the onboarding.");
  return can;
}

// The scene is taken by value because the routine runs on over later frames, when the caller's
// reference may be gone.
static Routine GoTo(MirelCore::SceneReference scene) {
  Ref<ProjectNavigator> project = ProjectNavigator::Instance();
  if (project && project->ContentInfo()) project->TryNavigateToProject();
  while (project && project->IsBusy()) co_await NextFrame();
  Ref<FadeTransition> out = FadeTransition::Create(), in = FadeTransition::Create();
  if (SceneNavigator::Instance()->TryNavigateToScene(scene, out.Get(), in.Get(), nullptr, true, true))
    co_return;
  // The navigator refused, so nothing has taken over the two fades and their objects must be
  // destroyed here.
  for (const Ref<FadeTransition>& unused : {out, in})
    if (unused) Destroy(&unused->Owner());
}

void VornaletBundleStoreFacade::NavigateTo(const SceneReference& scene) {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!scene.Empty() && navigator) navigator->StartRoutine(GoTo(scene));
}

void VornaletBundleStoreFacade::NavigateToSceneAfterSessionInactivity() {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!navigator) return;
  // Ending the earlier listening first keeps a second call from handling each arrival twice.
  heard_.End();
  heard_.To(navigator->OnDidNavigateToScene, this,
            &VornaletBundleStoreFacade::DidNavigateToSceneAfterSessionInactivity);
  // If the title can be reached, the handler waits for it. If the app is already there, no arrival
  // will come, so the handler is called directly. Otherwise the flag is false and the next
  // arrival, at whatever scene, opens the screens.
  m_IsOnWayToTitle = CanNavigateToAppTitle();
  if (m_IsOnWayToTitle)
    NavigateToAppTitle();
  else if (navigator->CurrentScene() == m_TitleScene)
    DidNavigateToSceneAfterSessionInactivity(nullptr);
}

// A module is left by way of other scenes.
void VornaletBundleStoreFacade::DidNavigateToSceneAfterSessionInactivity(MirelNavigation::SceneController*) {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (m_IsOnWayToTitle && navigator->CurrentScene() != m_TitleScene) return;
  heard_.End();
  OpenAndGoToPostOnboarding("Store Session Service", {}, {});
}

// --- Download errors

bool VornaletBundleStoreFacade::OpenAndGoToDownloadError(
    DownloadError error, Action closeAction, Delegate<Color(ErrorDownloadingView&)> getPrimaryColor) {
  if (error == DownloadError::None) return false;
  Action close = CloseThen(closeAction);
  // Everything is captured by value, since this runs when the view has loaded, after the function
  // may have returned.
  auto wire = [error, close, getPrimaryColor](ErrorDownloadingView& view) {
    view.Error = error;
    view.PrimaryColor = getPrimaryColor ? getPrimaryColor(view) : view.ColorVariant1();
    view.BackAction = view.CloseAction = close;
    Log::Info("[Store] explains " + NameOf(error));
  };
  // The close action also serves as the failure action, so the caller can go on when the view
  // fails to load.
  if (!OpenAndGoToView<ErrorDownloadingView>(wire, closeAction)) return false;
  SetClosedAction(closeAction);
  return true;
}

}  // namespace VornaletBundle
