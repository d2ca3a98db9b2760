/*
 * Sets up the store's services and starts the flows the app asks for, one at a time.
 * RegisterServices builds the runner, the factory and the model and publishes them through
 * StoreServices, so Start has to come before any request. A typical request checks IsReady,
 * creates a coordinator, wraps the caller's actions in CloseThen so that they follow the closing
 * of the screens, and hands it to RunFlow. RunFlow also keeps one bare action for CloseAllThen,
 * which closes everything without a parent's choice.
 */
#include "framework/parents/flows/StoreFacade.h"

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "framework/parents/account/AccountContactUsCoordinator.h"
#include "framework/parents/account/AccountCreationCoordinator.h"
#include "framework/parents/account/AccountSignInCoordinator.h"
#include "framework/parents/dev/StoreDevPages.h"
#include "framework/parents/flows/Coordinator.h"
#include "framework/parents/flows/OnboardingCoordinator.h"
#include "framework/parents/flows/ParentalLockCoordinator.h"
#include "framework/parents/flows/PostOnboardingCoordinator.h"
#include "framework/parents/flows/UpdateAvailableCoordinator.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/flows/settings/PlayerPrefsUtil.h"
#include "framework/parents/promo/otherapps/AppStoreOverlay.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationCoordinator.h"
#include "framework/parents/screens/views/RootViewController.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;

namespace MirelStore {

// --- Making it

void StoreFacade::Start() {
  // The prefix comes first, so that preferences read through PlayerPrefsUtil while the model is
  // made already use it. This can't move into the constructor: the virtual calls would not reach
  // the derived class there, and two of them are pure.
  PlayerPrefsUtil::SetPlayerPrefsPrefix(PlayerPrefsPrefix());
  RegisterServices();
}

// A gate that was passed counts until the last screen has closed.
static void ForgetParentalLock() { ParentalLockCoordinator::HasPassedParentalLock = false; }

void StoreFacade::RegisterServices() {
  StoreServices::Register<StoreFacade>(this);
  m_RootViewController = RootViewController::CreateInstance();
  Ref<SceneObject> runner = SceneObject::Create("CoordinatorRunner");
  // The runner's object is kept across scene changes, since the facade and StoreServices hold on
  // to it.
  World::KeepForever(*runner);
  m_CoordinatorRunner = runner->Add<CoordinatorRunner>();
  m_CoordinatorRunner->OnStartedRunning.Add(&ForgetParentalLock);
  m_CoordinatorRunner->OnStoppedRunning.Add(&ForgetParentalLock);
  // A flow that is over must not leave its action behind for a later CloseAllThen.
  m_CoordinatorRunner->OnStoppedRunning.Add([this] { m_ClosedAction = {}; });
  m_CoordinatorRunner->OnViewWillAppearAction.Add([this](View& view) { OnViewWillAppear(view); });
  m_CoordinatorRunner->OnViewDidDisappearAction.Add([this](View& view) { OnViewDidDisappear(view); });
  m_CoordinatorRunner->Initialize(m_RootViewController);
  StoreServices::Register<CoordinatorRunner>(m_CoordinatorRunner.Get());
  // Without a root controller there are no pause or back button events, and the factory stays as
  // it was default-constructed.
  if (m_RootViewController) {
    m_RootViewController->OnApplicationPauseAction.Add([this](bool paused) { OnApplicationPause(paused); });
    m_RootViewController->OnBackButtonPressedAction.Add([this] { OnBackButtonPressed(); });
    m_StoreFactory = StoreFactory(Ref<SceneObject>(&m_RootViewController->CanvasRoot()));
  }
  // Registers the address of the member, so the facade has to outlive its users. A later factory
  // should be assigned into the member, as above, to keep this pointer good.
  StoreServices::Register<StoreFactory>(&m_StoreFactory);
  m_AppModel = CreateAppModel();
  // A model may arrive already initialized; Init must not run twice. Both of its interfaces are
  // registered only afterwards.
  if (!m_AppModel->IsInitialized()) m_AppModel->Init();
  StoreServices::Register<IStoreModel>(&m_AppModel->Store());
  StoreServices::Register<IAppModel>(m_AppModel.get());
  AddDeveloperPages();
}

void StoreFacade::AddDeveloperPages() {
  if (!m_RootViewController) return;
  m_RootViewController->Owner().Add<StoreWebServicePrefsDevUI>();
  m_RootViewController->Owner().Add<StoreMockingDevUI>();
  m_RootViewController->Owner().Add<StoreBugReportDevUI>();
}

// --- What happens around it

void StoreFacade::FetchData(IStoreModel::FetchCallback onFetchComplete) {
  // Expired data is cleared only while no flow runs or shows a screen, as a flow may be using it.
  // The fetch happens either way. Call this after Start, because the model is used without a null
  // check.
  if (IsReady()) StoreModel()->ClearExpiredData();
  StoreModel()->FetchData(std::move(onFetchComplete));
}

void StoreFacade::OnApplicationPause(bool paused) {
  // Coming back to the foreground refreshes the account. The pause handler is added before the
  // model exists, hence the check.
  if (!paused && StoreModel()) StoreModel()->Account().FetchData();
}

static void PauseSceneBehind(bool paused) {
  Ref<MirelNavigation::SceneNavigator> navigator = MirelNavigation::SceneNavigator::Instance();
  if (!navigator) return;
  // A scene that can't be paused gives null from the cast and is left running.
  if (auto* scene =
          dynamic_cast<MirelNavigation::IPausableSceneController*>(navigator->CurrentSceneController().Get()))
    scene->SetPaused(paused);
}
void StoreFacade::OnViewWillAppear(View& view) {
  if (view.PauseBackgroundContent()) PauseSceneBehind(true);
}
void StoreFacade::OnViewDidDisappear(View& view) {
  // When one pausing view gives way to another, the first disappears while the runner is still
  // open, so the scene stays paused. It goes on only once nothing is open.
  if (view.PauseBackgroundContent() && !Runner().IsOpen()) PauseSceneBehind(false);
}

// Only logs, so a scene hook that the app hasn't overridden does nothing else.
void StoreFacade::NotImplemented(const char* operation) {
  Log::Error(std::string("[StoreFacade] ") + operation + "->Not implemented.", StoreContext::Store());
}

// --- The flows

Action StoreFacade::CloseThen(Action action) {
  // Closes nothing yet: the closing starts when the returned action is called. Even an empty
  // action closes the screens once it is wrapped.
  return [this, action] { Runner().CloseIfNotBusy(action); };
}

void StoreFacade::CloseAllThen(Action action) {
  Runner().CloseAll([this, action] {
    MirelStoreBindings::IsParentsAreaRunning = false;
    // The member is emptied before the old action runs. If that action opens a new flow, the new
    // flow's closed action is stored and not wiped afterwards. The caller's own action comes last.
    std::exchange(m_ClosedAction, {})();
    action();
  });
}

void StoreFacade::RunFlow(std::shared_ptr<Coordinator> flow, Action closed) {
  // Stored before the flow starts, which may end at once. Check IsReady before coming here, or the
  // action of the flow already open would be replaced.
  SetClosedAction(std::move(closed));
  Runner().RunNext(std::move(flow));
}

void StoreFacade::OpenAndGoToOnBoarding(const std::string& context, Action exitAction,
                                        Action completeAction) {
  // A request that comes while another flow is busy or open ends here, and none of its actions is
  // called.
  if (!IsReady()) return;
  auto onboarding = m_StoreFactory.CreateCoordinator<OnboardingCoordinator>();
  onboarding->Context = context;
  onboarding->ExitAction = CloseThen(exitAction);
  onboarding->CompleteAction = CloseThen(completeAction);
  // CloseAllThen counts as completing. The action is passed bare, because by then the screens are
  // already closing.
  RunFlow(onboarding, completeAction);
}

void StoreFacade::OpenAndGoToPostOnboarding(const std::string& context, Action exitAction,
                                            Action completeAction) {
  if (!IsReady()) return;
  auto notices = m_StoreFactory.CreateCoordinator<PostOnboardingCoordinator>();
  notices->Context = context;
  notices->ExitAction = CloseThen(exitAction);
  notices->CompleteAction = CloseThen(completeAction);
  RunFlow(notices, completeAction);
}

void StoreFacade::OpenAndGotoParentalLock(const std::string& context, Action passAction, Action failAction,
                                          Action cancelAction) {
  if (!IsReady()) return;
  auto lock = m_StoreFactory.CreateCoordinator<ParentalLockCoordinator>(context);
  lock->PassAction = CloseThen(passAction);
  // Left unset, a wrong answer keeps the gate open for another try. Wrapping an empty action would
  // close the screens at the first wrong answer.
  if (failAction) lock->FailAction = CloseThen(failAction);
  lock->CancelAction = CloseThen(cancelAction);
  RunFlow(lock, cancelAction);
}

void StoreFacade::OpenAndGoToUpdateAvailable(const std::string& context, Action impressionAction,
                                             Action exitAction, Action closeAction,
                                             bool showActivityIndicator) {
  if (!IsReady()) return;
  auto update = m_StoreFactory.CreateCoordinator<UpdateAvailableCoordinator>(context);
  // Not wrapped, since the notice has only just appeared and has to stay open.
  update->ImpressionAction = impressionAction;
  update->ExitAction = CloseThen(exitAction);
  update->CloseAction = CloseThen(closeAction);
  update->ShowActivityIndicator = showActivityIndicator;
  RunFlow(update, closeAction);
}

void StoreFacade::OpenAndGoToAccountCreation(const std::string& context, Action backAction,
                                             Action completeAction, Action skipAction,
                                             Delegate<void(const std::string&)> signInAction) {
  if (!IsReady()) return;
  auto creation = m_StoreFactory.CreateCoordinator<AccountCreationCoordinator>(context);
  creation->BackAction = CloseThen(backAction);
  creation->CompleteAction = CloseThen(completeAction);
  creation->SkipAction = CloseThen(skipAction);
  // Unlike the three actions above, this one doesn't close the screens by itself; a caller who
  // wants that can wrap it in CloseThen.
  creation->SignInAction = std::move(signInAction);
  RunFlow(creation, backAction);
}
void StoreFacade::OpenAndGoToAccountSignIn(const std::string& context, Action backAction,
                                           Action completeAction, Action createAccountAction) {
  if (!IsReady()) return;
  auto signIn = m_StoreFactory.CreateCoordinator<AccountSignInCoordinator>(context);
  signIn->BackAction = CloseThen(backAction);
  signIn->CompleteAction = CloseThen(completeAction);
  // Passed on bare as well, so the screens stay open unless the caller's action closes them.
  signIn->CreateAccountAction = std::move(createAccountAction);
  RunFlow(signIn, backAction);
}
void StoreFacade::OpenAndGoToContactUs(const std::string& context, Action closeAction) {
  if (!IsReady()) return;
  auto contact = m_StoreFactory.CreateCoordinator<AccountContactUsCoordinator>(context);
  contact->CloseAction = CloseThen(closeAction);
  RunFlow(contact, closeAction);
}

void StoreFacade::OpenAndGoToURL(const std::string& context, const std::string& eventName,
                                 const std::string& url, Action closeAction) {
  if (!IsReady()) return;
  auto lock = m_StoreFactory.CreateCoordinator<ParentalLockCoordinator>(context);
  // The strings are captured by value, as the references may be gone by the time a parent passes.
  // The event is tracked and the address opened only after a pass.
  lock->PassAction = [this, context, eventName, url] {
    StoreAnalytics::TrackEvent(eventName, {{"Context", context}});
    Application::OpenAddress(url);
    CloseIfNotBusy();
  };
  lock->CancelAction = CloseThen(closeAction);
  RunFlow(lock, closeAction);
}

bool StoreFacade::OpenAndGotoCrossAppNavigation(const std::string& context, Action closeAction,
                                                Action bannerHideAction, Action bannerShowAction) {
  // The result tells the caller whether the panel was started, not how it ended.
  if (!IsReady()) return false;
  auto panel =
      m_StoreFactory.CreateCoordinator<MirelCrossAppNavigation::CrossAppNavigationCoordinator>(context);
  panel->CloseAction = CloseThen(closeAction);
  // The banner actions leave the panel open; only CloseAction closes it.
  panel->BannerHideAction = std::move(bannerHideAction);
  panel->BannerShowAction = std::move(bannerShowAction);
  RunFlow(panel, closeAction);
  return true;
}

void StoreFacade::OpenAndGotoAppStoreOverlay(const std::string& context,
                                             StoreBundlesAppUtil::AppStoreContext appStoreContext,
                                             StoreBundlesAppName appName,
                                             StoreBundlesAppUtil::AppStoreFeature appStoreFeature) {
  // No IsReady here, because the overlay may come on top of an open flow. It also goes round
  // RunFlow, so the closed action of the flow underneath stays in place.
  auto overlay = m_StoreFactory.CreateCoordinator<MirelAppStoreOverlay::AppStoreOverlayCoordinator>(context);
  overlay->AppStoreContext = appStoreContext;
  overlay->AppName = appName;
  overlay->AppStoreFeature = appStoreFeature;
  overlay->CloseAction = [this] { CloseIfNotBusy(); };
  Runner().RunNext(overlay);
}

void StoreFacade::OpenAndGoToParentsArea(const std::string& context, const ParentsAreaActions& actions,
                                         const std::string& deepLinkIdentifiers) {
  if (!MirelStoreBindings::CreateParentsAreaCoordinatorFunc) {
    Log::Error(
        "[StoreFacade] CreateParentsAreaCoordinatorFunc is null. You need MirelParentsArea circle to use "
        "ParentsArea.",
        StoreContext::Store());
    // No screen of this request is open yet, so the bare close action answers at once.
    return actions.close();
  }
  if (!IsReady()) return actions.close();
  // Filled by position: close, closeAndContinue, signOut. The fourth takes a string, which
  // CloseThen can't carry, so it is built separately below and keeps its own copy of the content
  // until the screens have closed.
  ParentsAreaActions after{
      CloseThen(actions.close), CloseThen(actions.closeAndContinue), CloseThen(actions.signOut), {}};
  after.navigateToContent = [this, navigate = actions.navigateToContent](const std::string& content) {
    Runner().CloseIfNotBusy([navigate, content] { navigate(content); });
  };
  std::shared_ptr<Coordinator> area = MirelStoreBindings::CreateParentsAreaCoordinatorFunc(
      m_StoreFactory, context, after, deepLinkIdentifiers);
  // Only an area that was really created becomes a flow. For null, the error is logged and the
  // caller still gets its close action.
  if (area) return RunFlow(area, actions.close);
  Log::Error("[StoreFacade] CreateParentsAreaCoordinatorFunc returned null.", StoreContext::Store());
  actions.close();
}

}  // namespace MirelStore
