#pragma once
// How the store's screens are opened, and how they lead back to the app's own scenes.
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "framework/mirelcontentdownloader/Downloadable.h"
#include "framework/mirelcore/SceneReference.h"

namespace MirelNavigation {
class SceneController;
}

namespace VornaletBundle {

class ErrorDownloadingView;

class VornaletBundleStoreFacade {
 public:
  using SceneReference = MirelCore::SceneReference;
  static constexpr const char* PlayerPrefsPrefix = "VornaletBundle";
  static VornaletBundleStoreFacade& Instance();

  // While it is, nothing else opens.
  bool IsBusyOrOpen() const;

  // --- The app's scenes; a module that is open is left first.
  bool CanNavigateToAppOnboarding() const { return CanNavigateTo(m_OnboardingScene); }
  void NavigateToAppOnboarding() { NavigateTo(m_OnboardingScene); }
  bool CanNavigateToAppTitle() const { return CanNavigateTo(m_TitleScene); }
  void NavigateToAppTitle() { NavigateTo(m_TitleScene); }
  const std::string& GetAppTitleGuid() const { return m_TitleScene.Guid(); }
  bool NavigateAfterSignOut();  // to the onboarding; false when it can't be reached now
  // To the title, and there on to what follows the onboarding.
  void NavigateToSceneAfterSessionInactivity();

  // The action is called when the pop-up has closed. False, and no action, when none opens.
  bool OpenAndGoToDownloadError(MirelContentDownloader::DownloadError error, engine::Action closeAction,
                                engine::Delegate<engine::Color(ErrorDownloadingView&)> getPrimaryColor = {});

 private:
  VornaletBundleStoreFacade();
  bool CanNavigateTo(const SceneReference& scene) const;
  void NavigateTo(const SceneReference& scene);
  void DidNavigateToSceneAfterSessionInactivity(MirelNavigation::SceneController*);
  SceneReference m_BootstrapScene, m_OnboardingScene, m_TitleScene;
  bool m_IsOnWayToTitle = false;
  engine::Ref<ErrorDownloadingView> m_OpenView;
};

}  // namespace VornaletBundle
