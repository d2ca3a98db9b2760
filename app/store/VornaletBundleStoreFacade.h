#pragma once
// The app's way to the screens for parents, and their way back to the app's own scenes.
#include <string>

#include "engine/core/Math.h"
#include "framework/delivery/assets/SceneReference.h"
#include "framework/delivery/downloads/Downloadable.h"
#include "framework/parents/flows/StoreFacade.h"

namespace MirelNavigation {
class SceneController;
}

namespace VornaletBundle {

class ErrorDownloadingView;

class VornaletBundleModel : public MirelStore::IAppModel {
 public:
  MirelStore::IStoreModel& Store() override { return m_Store; }
  bool IsInitialized() const override { return m_Store.IsInitialized(); }
  void Init() override { m_Store.Init(); }

 private:
  MirelStore::StoreModel m_Store;
};

class VornaletBundleStoreFacade : public MirelStore::StoreFacade {
 public:
  using SceneReference = MirelCore::SceneReference;
  static VornaletBundleStoreFacade& Instance();

  // --- The app's scenes; a module that is open is left first.
  bool CanNavigateToAppOnboarding() const override { return CanNavigateTo(m_OnboardingScene); }
  void NavigateToAppOnboarding() override { NavigateTo(m_OnboardingScene); }
  bool CanNavigateToAppTitle() const override { return CanNavigateTo(m_TitleScene); }
  void NavigateToAppTitle() override { NavigateTo(m_TitleScene); }
  std::string GetAppTitleGuid() const override { return m_TitleScene.Guid(); }
  bool NavigateAfterSignOut();  // to the onboarding; false when it can't be reached now
  // To the title, and there on to what follows the onboarding.
  void NavigateToSceneAfterSessionInactivity() override;

  // Opens a screen, which gets its actions when it has loaded. False when another one is open.
  template <class V>
  bool OpenAndGoToView(engine::Delegate<void(V&)> onViewDidLoad, engine::Action otherwise = {}) {
    if (!IsReady()) return false;
    auto loader = Factory().CreateViewLoader<V>();
    loader->OnViewDidLoadAction = std::move(onViewDidLoad);
    loader->OnViewDidFailAction = std::move(otherwise);
    Runner().OpenView(std::move(loader));
    return true;
  }
  // The action is called when the pop-up has closed. False, and no action, when none opens.
  bool OpenAndGoToDownloadError(MirelContentDownloader::DownloadError error, engine::Action closeAction,
                                engine::Delegate<engine::Color(ErrorDownloadingView&)> getPrimaryColor = {});

 protected:
  std::string PlayerPrefsPrefix() const override { return "VornaletBundle"; }
  std::unique_ptr<MirelStore::IAppModel> CreateAppModel() override;
  void RegisterServices() override;

 private:
  VornaletBundleStoreFacade();
  bool CanNavigateTo(const SceneReference& scene) const;
  void NavigateTo(const SceneReference& scene);
  void DidNavigateToSceneAfterSessionInactivity(MirelNavigation::SceneController*);
  SceneReference m_BootstrapScene, m_OnboardingScene, m_TitleScene;
  bool m_IsOnWayToTitle = false;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
