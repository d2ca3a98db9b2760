/*
 * Carries out taps on the account rows and answers what the account texts and the sign-in flag
 * show. A tap enters through OnClick, which records it, stops if a flow is busy, and hands Run a
 * way back along with the area's services. Run then builds a coordinator, or for signing out a
 * question first, sets its actions and passes it to the shared runner. The email and password rows
 * share one coordinator, which asks the account model for a web address and opens it. Account data
 * come from the store model, which may be absent.
 */
#include "framework/parents/area/settings/AccountSettings.h"

#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "framework/parents/account/AccountContactUsCoordinator.h"
#include "framework/parents/account/AccountCreationCoordinator.h"
#include "framework/parents/account/AccountSignInCoordinator.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/screens/views/NoticeViews.h"

using namespace engine;
using namespace MirelStore;

namespace MirelParentsArea {

// Dereferenced without a check, as is the factory below: both services must be registered before a
// row can be tapped.
static CoordinatorRunner& Runner() { return *StoreServices::Get<CoordinatorRunner>(); }
static StoreFactory& Factory() { return *StoreServices::Get<StoreFactory>(); }
// Null while there is no store model, so the texts and the flag below test it first. The pointer
// leads into the model and isn't owned here.
static IAccountModel* Account() {
  auto* model = StoreServices::Find<IStoreModel>();
  return model ? &model->Account() : nullptr;
}

void AccountButtonDataProvider::OnClick() {
  // Counted before the busy test, so a tap that starts nothing is recorded too.
  StoreAnalytics::TrackEvent(StoreAnalytics::ParentsAreaLink, {{"Link", Link()}, {"Tab", Tab()}});
  if (Runner().IsBusy()) return;  // the area closes for another flow, and knows no way back any more
  // The area forgets them when it closes for the flow.
  ParentsAreaConfig::Services area = ParentsAreaConfig::Current();
  // The lambda holds its own copies of the opener and the tab, as it runs long after this call.
  // `area` is a local: a Run that needs one of its actions later must copy it, as the overrides do
  // with `leave`.
  Run([run = area.RunParentsArea, tab = m_ParentsAreaReturnTab] { run(tab); }, area);
}

void SettingsAccountCreateAccountButtonDataProvider::Run(Action back,
                                                         const ParentsAreaConfig::Services& area) {
  auto creation = Factory().CreateCoordinator<AccountCreationCoordinator>("Parents Area");
  creation->BackAction = std::move(back);
  // Finishing leaves the area for good; just stepping back opens it again.
  creation->CompleteAction = area.CloseAndContinue;
  Runner().RunNext(creation);
}

void SettingsAccountSignInButtonDataProvider::Run(Action back, const ParentsAreaConfig::Services& area) {
  auto signIn = Factory().CreateCoordinator<AccountSignInCoordinator>("Parents Area");
  signIn->BackAction = std::move(back);
  // Runs once signing in is done, so the welcome view offers no way back to the area.
  signIn->CompleteAction = [leave = area.CloseAndContinue] {
    auto welcome = Factory().CreateViewLoader<WelcomeToAppView>();
    welcome->OnViewDidLoadAction = [leave](WelcomeToAppView& view) { view.PrimaryAction = leave; };
    // If the welcome view can't load, the parent still gets out, as if its button had been
    // pressed.
    welcome->OnViewDidFailAction = leave;
    Runner().OpenView(welcome);
  };
  Runner().RunNext(signIn);
}

// The way back stays unused: the question opens without a flow, and closing it is enough to
// return.
void SettingsAccountSignOutButtonDataProvider::Run(Action, const ParentsAreaConfig::Services& area) {
  auto signOut = [leave = area.SignOut] {
    auto flow = Factory().CreateCoordinator<AccountSignOutCoordinator>();
    // The mark for the start screen is set before `leave`, so whatever opens next finds it already
    // there.
    flow->CompleteAction = [leave] {
      Account()->SetShouldDisplayGetStarted(true);
      leave();
    };
    Runner().RunNext(flow);
  };
  auto question = Factory().CreateViewLoader<AccountSignOutConfirmView>();
  question->OnViewDidLoadAction = [signOut](AccountSignOutConfirmView& view) {
    view.CloseAction = view.BackAction = [] { Runner().CloseIfNotBusy(); };
    // The flow is handed to the closing of the question instead of being started beside it.
    view.PrimaryAction = [signOut] { Runner().CloseIfNotBusy(signOut); };
  };
  Runner().OpenView(question, true, true);
}

// --- Pages of the service, opened in the browser

namespace {

// Asks the account model for a page and opens it in the browser. Ask, Event and CloseAction must
// be set before it runs, as RunPage does.
class AccountPageCoordinator : public AccountFlow {
 public:
  using Operation = std::shared_ptr<AccountChangeOperation>;
  // Pointer to the model's method that yields the address; this is all that tells the email flow
  // from the password flow, apart from the event.
  Operation (IAccountModel::*Ask)() = nullptr;
  // Just the pointer is kept, so the text must outlive the flow.
  const char* Event = "";
  Action CloseAction;
  Routine RunImpl() override { return Open(); }

 private:
  // Starts from the top, so the connection is tested again before the model is asked.
  void Retry() { RunStep(Open()); }
  Routine Open();
};

Routine AccountPageCoordinator::Open() {
  bool isReachable = false;
  // Connect writes its answer into the local, which lives in the coroutine's frame and so survives
  // the wait.
  co_await Connect(isReachable);
  if (!isReachable) {
    TrackPlain(Event, {{"Action", "ErrorScreen"}, {"Error", "No Internet"}});
    OpenRetry<ErrorNoInternetRetryView>(Step(&AccountPageCoordinator::Retry), CloseAction);
    co_return;
  }
  Operation operation = (AccountFlow::Account().*Ask)();
  co_await operation;
  if (operation->State() == OperationState::Complete) {
    TrackPlain(Event, {{"Action", "Success"}});
    // The browser gets the page first, then CloseAction brings back the area, so the parent finds
    // it there on returning to the app.
    Application::OpenAddress(operation->Url());
    CloseAction();
    co_return;
  }
  TrackPlain(Event, {{"Action", "ErrorScreen"}}, Failure(*operation));
  // Named through the base because this class's own Open hides the template.
  Coordinator::Open<ErrorGenericView>(
      [close = CloseAction](ErrorGenericView& view) { view.CloseAction = close; }, CloseAction);
}

void RunPage(AccountPageCoordinator::Operation (IAccountModel::*ask)(), const char* event, Action back) {
  auto page = Factory().CreateCoordinator<AccountPageCoordinator>();
  page->Ask = ask;
  page->Event = event;
  page->CloseAction = std::move(back);
  Runner().RunNext(page);
}

}  // namespace

void SettingsAccountUpdateEmailButtonDataProvider::Run(Action back, const ParentsAreaConfig::Services&) {
  RunPage(&IAccountModel::AccountChangeEmail, StoreAnalytics::AccountChangeEmailResult, std::move(back));
}
void SettingsAccountUpdatePasswordButtonDataProvider::Run(Action back, const ParentsAreaConfig::Services&) {
  RunPage(&IAccountModel::AccountChangePassword, StoreAnalytics::AccountChangePasswordResult,
          std::move(back));
}

// --- Letters

void RequestAccountDeletionButtonDataProvider::Run(Action back, const ParentsAreaConfig::Services&) {
  auto deletion = Factory().CreateCoordinator<AccountRequestDeletionCoordinator>();
  deletion->CloseAction = std::move(back);
  // Without an account model the address is left for the parent to type.
  if (Account()) deletion->PrefilledEmail = Account()->UserEmailAddress();
  Runner().RunNext(deletion);
}
void ContactUsButtonDataProvider::Run(Action back, const ParentsAreaConfig::Services&) {
  auto contact = Factory().CreateCoordinator<AccountContactUsCoordinator>();
  contact->CloseAction = std::move(back);
  Runner().RunNext(contact);
}

// --- What is shown

std::string SettingsAccountEmailAddressDataProvider::SecondaryText() const {
  return Account() ? Account()->UserEmailAddress() : "";
}
std::string IsUserSignedInDataProvider::PrimaryText() const {
  return Account() ? Format("Is User Signed In? {0}", Account()->IsUserSignedIn()) : "";
}
bool AccountSignedInFeatureFlag::IsEnabled() const {
  // Compares two truths. Signed out with OnlyShowWhenUserIsNotSignedIn gives false == false, so
  // the element shows; signed in with the same setting gives true == false, so it doesn't. Without
  // an account model neither setting shows it.
  return Account() && Account()->IsUserSignedIn() == (m_SignInType == SignInType::OnlyShowWhenUserIsSignedIn);
}

}  // namespace MirelParentsArea
