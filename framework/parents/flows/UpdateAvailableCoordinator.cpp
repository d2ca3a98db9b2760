/*
 * Asks for the store's configuration and shows a notice if it announces a version that parents
 * should hear about. The run either exits early with nothing to show or opens the notice, whose
 * buttons lead to the close and update steps. Without an activity indicator the wait is limited,
 * and a late answer is left to a separate routine that acts at the title scene. Both routines work
 * on the one operation that the configuration model shares among its callers.
 */
#include "framework/parents/flows/UpdateAvailableCoordinator.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "framework/device/otherapps/MirelInternalStoreUtil.h"
#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/screens/views/ActivityIndicatorView.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;

namespace MirelStore {

static constexpr float kPatienceInSeconds = 3;

std::string UpdateAvailableCoordinator::UpdateAvailableUrl() {
  return MirelInternalStore::MirelInternalStoreUtil::PageOf(AppInfoUtil::Identifier());
}

Routine UpdateAvailableCoordinator::RunImpl() {
  auto self = shared_from_this();  // lives as long as the prompt's routine
  co_await Runner().RunAsCoroutine(Prompt());
}

Routine UpdateAvailableCoordinator::Prompt() {
  // An override may return no loader; then no indicator opens, but the wait below still has no
  // time limit, because that depends on the flag alone.
  if (ShowActivityIndicator)
    if (std::shared_ptr<IViewLoader> indicator = CreateActivityIndicator())
      co_await Runner().OpenViewAsCoroutine(indicator);
  IConfigModel& config = Model().Config();
  IConfigModel::Operation operation = config.DefineFlow();
  // Who sees no indicator isn't kept waiting for a slow server: parents are told at the title.
  float waited = 0;
  // Frame times are summed until they reach 3 seconds. Unscaled time is used so that the count
  // goes on even while the game's time scale is zero.
  while (operation->KeepWaiting() && (ShowActivityIndicator || waited < kPatienceInSeconds)) {
    co_await NextFrame();
    waited += Time::UnscaledDeltaTime();
  }
  if (operation->KeepWaiting()) {
    // The routine is static and takes its own copy of the context, so it can go on waiting after
    // this coordinator has exited.
    Runner().StartRoutine(TellAtTitle(operation, Context));
    OnExit();
    co_return;
  }
  if (operation->State() != OperationState::Complete) {
    // DefineFlow would keep handing out the failed operation; dropping it lets the next caller
    // start a new one.
    config.ClearData();
    OnExit();
    co_return;
  }
  Version announced = operation->Flow().UpdateVersionFlow.UpdateVersion;
  if (!IsWorthTelling(announced)) {
    OnExit();
    co_return;
  }
  OnImpression();
  // Stored before the notice opens, so this version counts as told even if the screen then fails
  // to load.
  config.SetLastUpdateVersionDisplayed(announced.ToString());
  std::shared_ptr<IViewLoader> prompt = CreateUpdateAvailableViewLoader(
      Step(&UpdateAvailableCoordinator::Close), Step(&UpdateAvailableCoordinator::Update));
  // A screen that fails to load ends the flow like a closed one, but goes past Close and so sends
  // no result event.
  prompt->OnViewDidFailAction = Step(&UpdateAvailableCoordinator::OnClose);
  co_await Runner().OpenViewAsCoroutine(prompt);
}

static bool IsAtTitle(const StoreFacade& store) {
  Ref<MirelNavigation::SceneNavigator> navigator = MirelNavigation::SceneNavigator::Instance();
  // No navigator, or one that is busy changing scenes, counts as not being at the title, and the
  // caller tries again in the next frame.
  return navigator && !navigator->IsBusy() && navigator->CurrentScene().Guid() == store.GetAppTitleGuid();
}

// Once a late answer has come, and nothing else is open.
Routine UpdateAvailableCoordinator::TellAtTitle(IConfigModel::Operation operation, std::string context) {
  StoreFacade* store = StoreServices::Get<StoreFacade>();
  while (operation->KeepWaiting()) co_await NextFrame();
  if (operation->State() != OperationState::Complete) Model().Config().ClearData();
  if (!store || operation->State() != OperationState::Complete) co_return;
  while (!store->IsReady() || !IsAtTitle(*store)) co_await NextFrame();
  // Without the answer, which was dropped meanwhile, the title would wait for another one.
  if (Model().Config().DefineFlow() == operation) store->OpenAndGoToPostOnboarding(context, {}, {});
}

// Newer than the app, and than what parents were told before.
bool UpdateAvailableCoordinator::IsWorthTelling(const Version& announced) {
  IConfigModel& config = Model().Config();
  // An app at 2.1 with 2.1 announced is up to date, so the remembered version is cleared as well.
  if (announced <= AppInfoUtil::Version()) {
    config.SetLastUpdateVersionDisplayed({});
    return false;
  }
  std::string told = config.LastUpdateVersionDisplayed();
  if (told.empty()) return true;
  // With the app at 2.0 and 2.1 told before, an announced 2.1 gives false and 2.2 gives true.
  if (std::optional<Version> last = Version::TryParse(told)) return announced > *last;
  Log::Warning(Format("[UpdateAvailableCoordinator] \"{0}\" is no version.", told), StoreContext::Store());
  // Unreadable text can't be compared, so it is erased and the notice is shown; Prompt then stores
  // the announced version in its place.
  config.SetLastUpdateVersionDisplayed({});
  return true;
}

void UpdateAvailableCoordinator::Close() {
  // The result is sent on closing, not on the button press, so its status covers whether the
  // update was chosen at some point while the notice was open.
  StoreAnalytics::TrackEvent(
      StoreAnalytics::AppUpdateResult,
      {{"Context", Context}, {"Status", std::string(m_WasUpdateAvailableClicked ? "Yes" : "No")}});
  OnClose();
}

void UpdateAvailableCoordinator::Update() {
  // Must be set before the notice closes, since Close reads it. Updating doesn't close the notice
  // here; it only opens the store page.
  m_WasUpdateAvailableClicked = true;
  OnUpdateApp();
}
void UpdateAvailableCoordinator::OnUpdateApp() { Application::OpenAddress(UpdateAvailableUrl()); }

std::shared_ptr<IViewLoader> UpdateAvailableCoordinator::CreateActivityIndicator() {
  return Factory().CreateViewLoader<ActivityIndicatorView>();
}

std::shared_ptr<IViewLoader> UpdateAvailableCoordinator::CreateUpdateAvailableViewLoader(
    Action closeAction, Action updateAppAction) {
  std::shared_ptr<ViewLoader<UpdateAvailableView>> loader = Factory().CreateViewLoader<UpdateAvailableView>();
  loader->OnViewDidLoadAction = [closeAction, updateAppAction](UpdateAvailableView& view) {
    view.CloseAction = view.BackAction = closeAction;
    view.PrimaryAction = updateAppAction;
  };
  return loader;
}

}  // namespace MirelStore
