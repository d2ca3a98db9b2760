#pragma once
// Where the app asks for screens for parents. Each request is one flow. What the caller wants to do
// afterwards comes when the screens have closed. While one flow runs or shows a screen, other requests are
// dropped.
#include <memory>
#include <string>

#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/StoreFactory.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/promo/otherapps/StoreBundlesAppUtil.h"

namespace MirelStore {

// What a parents' area is given. Exactly one of the actions is called, when all screens have closed.
struct ParentsAreaActions {
  engine::Action close, closeAndContinue, signOut;
  engine::Delegate<void(const std::string&)> navigateToContent;
};

// What other folders plug into the store.
struct MirelStoreBindings {
  static inline bool IsParentsAreaRunning = false;  // from its gate on
  static inline engine::Delegate<std::shared_ptr<Coordinator>(
      StoreFactory&, const std::string& context, ParentsAreaActions, const std::string& deepLinkIdentifiers)>
      CreateParentsAreaCoordinatorFunc;
};

// The app's own part of it: it owns the store model.
class IAppModel {
 public:
  virtual ~IAppModel() = default;
  virtual IStoreModel& Store() = 0;
  virtual bool IsInitialized() const = 0;
  virtual void Init() = 0;
};

class StoreFacade {
 public:
  virtual ~StoreFacade() = default;
  // Makes everything and registers it. Once, right after the construction.
  void Start();

  IStoreModel* StoreModel() const { return m_AppModel ? &m_AppModel->Store() : nullptr; }
  CoordinatorRunner& Runner() const { return *m_CoordinatorRunner; }
  StoreFactory& Factory() { return m_StoreFactory; }
  // Neither works nor shows a screen.
  bool IsReady() const { return m_CoordinatorRunner && !m_CoordinatorRunner->IsBusyOrOpen(); }
  void FetchData(IStoreModel::FetchCallback onFetchComplete = {});

  // --- The flows
  void OpenAndGoToOnBoarding(const std::string& context, engine::Action exitAction,
                             engine::Action completeAction);
  void OpenAndGoToPostOnboarding(const std::string& context, engine::Action exitAction,
                                 engine::Action completeAction);
  void OpenAndGotoParentalLock(const std::string& context, engine::Action passAction,
                               engine::Action failAction, engine::Action cancelAction);
  void OpenAndGoToUpdateAvailable(const std::string& context, engine::Action impressionAction,
                                  engine::Action exitAction, engine::Action closeAction,
                                  bool showActivityIndicator);
  // Who has nothing to say about signing in or up leaves it to the flow.
  void OpenAndGoToAccountCreation(const std::string& context, engine::Action backAction,
                                  engine::Action completeAction, engine::Action skipAction,
                                  engine::Delegate<void(const std::string&)> signInAction);
  void OpenAndGoToAccountSignIn(const std::string& context, engine::Action backAction,
                                engine::Action completeAction, engine::Action createAccountAction);
  void OpenAndGoToContactUs(const std::string& context, engine::Action closeAction);
  // A web page, behind the gate.
  void OpenAndGoToURL(const std::string& context, const std::string& eventName, const std::string& url,
                      engine::Action closeAction);
  // Always answers: when it can't open, with the close action.
  void OpenAndGoToParentsArea(const std::string& context, const ParentsAreaActions& actions,
                              const std::string& deepLinkIdentifiers = {});
  // The makers' other apps. False when another screen is open.
  bool OpenAndGotoCrossAppNavigation(const std::string& context, engine::Action closeAction,
                                     engine::Action bannerHideAction, engine::Action bannerShowAction);
  // On top of what is open.
  void OpenAndGotoAppStoreOverlay(const std::string& context,
                                  StoreBundlesAppUtil::AppStoreContext appStoreContext,
                                  StoreBundlesAppName appName,
                                  StoreBundlesAppUtil::AppStoreFeature appStoreFeature);
  void CloseIfNotBusy(engine::Action closeAction = {}) { Runner().CloseIfNotBusy(std::move(closeAction)); }
  // All screens, without being asked by a parent. Who opened them hears of it as if one had closed them.
  void CloseAllThen(engine::Action action);
  // For other folders' flows: the screens close, then this is done.
  engine::Action CloseThen(engine::Action action);

  // --- The app's own scenes
  virtual bool CanNavigateToAppOnboarding() const { return false; }
  virtual void NavigateToAppOnboarding() { NotImplemented("NavigateToAppOnboarding"); }
  virtual std::string GetAppTitleGuid() const { return {}; }
  virtual bool CanNavigateToAppTitle() const { return false; }
  virtual void NavigateToAppTitle() { NotImplemented("NavigateToAppTitle"); }
  virtual void NavigateToSceneAfterSessionInactivity() {
    NotImplemented("NavigateToSceneAfterSessionInactivity");
  }

 protected:
  virtual std::string PlayerPrefsPrefix() const = 0;
  virtual std::unique_ptr<IAppModel> CreateAppModel() = 0;
  virtual void RegisterServices();
  virtual void OnApplicationPause(bool paused);
  virtual void OnBackButtonPressed() { Runner().OnEscapeButtonPressed(); }
  virtual void OnViewWillAppear(View& view);
  virtual void OnViewDidDisappear(View& view);
  engine::Ref<MirelStore::RootViewController> RootViewController() const { return m_RootViewController; }
  void RunFlow(std::shared_ptr<Coordinator> flow, engine::Action closed);
  void SetClosedAction(engine::Action closed) { m_ClosedAction = std::move(closed); }

 private:
  void AddDeveloperPages();
  static void NotImplemented(const char* operation);
  std::unique_ptr<IAppModel> m_AppModel;
  engine::Ref<MirelStore::RootViewController> m_RootViewController;
  engine::Ref<CoordinatorRunner> m_CoordinatorRunner;
  StoreFactory m_StoreFactory;
  engine::Action m_ClosedAction;  // of whoever opened what is open
};

}  // namespace MirelStore
