/*
 * Decides which screens parents get when this flow runs, and reports the result to whoever started
 * it. RunImpl chooses between account migration, the get-started account flow and the notices of
 * PostOnboardingCoordinator. The Run steps wire the outcomes of a child coordinator or view to the
 * next step and then start it, so the order of screens lives in these wirings and in the
 * overridable handlers of the header. The flow ends in OnComplete, OnExit or OnCancel, which call
 * CompleteAction or ExitAction, so the caller sets both before it runs.
 */
#include "framework/parents/flows/OnboardingCoordinator.h"

#include "framework/parents/account/AccountGetStartedCoordinator.h"
#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/ParentalLockCoordinator.h"
#include "framework/parents/flows/PostOnboardingCoordinator.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/StoreSessionService.h"
#include "framework/parents/flows/migration/BundleUserMigrationCoordinator.h"
#include "framework/parents/flows/migration/BundleUserMigrationUpdateAccountCoordinator.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/flows/settings/StorePrefs.h"
#include "framework/parents/screens/views/NoticeViews.h"

using namespace engine;
using namespace MirelBundleUserMigration;

namespace MirelStore {

Routine OnboardingCoordinator::RunImpl() {
  // Migration takes the whole run: returning here leaves the get-started flag and
  // DoesUserPredateBundles as they were.
  if (StorePrefs::Instance()->Account.EnableAccountMigration && ExistingUserMigratedToOmbrel()) {
    RunBundleUserMigration();
    co_return;
  }
  // Has to come before the choice below, because on a first store run it sets the very flag that
  // the choice reads.
  UpdateShouldDisplayGetStarted();
  Model().Account().ShouldDisplayGetStarted() ? RunAccountGetStarted() : RunPostOnboarding();
}

// An app that ran before but never with the store gives true. A new install is on its first app
// run and gives false, and so does any start after the first store run.
bool OnboardingCoordinator::ExistingUserMigratedToOmbrel() const {
  return !Model().IsFirstAppRun() && Model().IsFirstStoreRun();
}

void OnboardingCoordinator::UpdateShouldDisplayGetStarted() {
  // On later runs the flag stays as the model holds it, so get-started is chosen for as long as
  // OnComplete has not cleared it.
  if (!Model().IsFirstStoreRun()) return;
  Model().Account().SetShouldDisplayGetStarted(true);
  // False for somebody whose first app run this is, true for somebody who had the app earlier.
  Model().SetDoesUserPredateBundles(!Model().IsFirstAppRun());
}

// --- The steps

void OnboardingCoordinator::RunBundleUserMigration() {
  std::shared_ptr<BundleUserMigrationCoordinator> migration = CreateBundleUserMigrationCoordinator();
  migration->CompleteAction = Step(&OnboardingCoordinator::OnBundleUserMigrationComplete);
  Runner().RunNext(migration);
}

// Going back leads to the details view, which can start this step again; cancelling leads on to
// the success view; only completing ends the flow here.
void OnboardingCoordinator::RunUpdateAccount() {
  auto update = CreateUpdateAccountCoordinator();
  update->BackAction = Step(&OnboardingCoordinator::RunUpdateAccountDetailsView);
  update->CancelAction = Step(&OnboardingCoordinator::OnUpdateAccountCancel);
  update->CompleteAction = Step(&OnboardingCoordinator::OnComplete);
  Runner().RunNext(update);
}

// Parents who turned back at the gate may go on without an account.
void OnboardingCoordinator::RunUpdateAccountDetailsView() {
  using View = BundleUserMigrationUpdateAccountDetailsView;
  // Wraps a step so that the parent's choice is tracked before the step runs. The lambda keeps the
  // bare pointer to the action's text, so pass string literals, which last as long as the program.
  auto answer = [](const char* action, Action next) {
    return [action, next] {
      StoreAnalytics::TrackEvent("Lifetime Update Account Info Impression",
                                 {{"Action", action}, {"Context", "Attempt 1"}});
      next();
    };
  };
  Action cancel = Step(&OnboardingCoordinator::OnCancel);
  // The setup copies what it needs, so it doesn't depend on this function's locals. The cancel
  // passed as the last argument is not wrapped in answer, so no choice is tracked through it.
  Open<View>(
      [=, update = Step(&OnboardingCoordinator::RunUpdateAccount)](View& view) {
        view.CloseAction = answer("Close", cancel);
        view.PrimaryAction = answer("Update", update);
      },
      cancel);
}

void OnboardingCoordinator::RunMigrationSuccessView() {
  Action next = Step(&OnboardingCoordinator::RunPostOnboarding);
  // The same step is the button's action and the last argument, so both lead to the notices.
  Open<BundleUserMigrationSuccessView>(
      [next](BundleUserMigrationSuccessView& view) { view.PrimaryAction = next; }, next);
}

void OnboardingCoordinator::RunAccountGetStarted() {
  MarkScreenWasDisplayed();
  std::shared_ptr<AccountGetStartedCoordinator> start = CreateAccountGetStartedCoordinator();
  start->CompleteAction = Step(&OnboardingCoordinator::OnAccountGetStartedComplete);
  Runner().RunNext(start);
}

void OnboardingCoordinator::RunWelcomeToApp() {
  Action complete = Step(&OnboardingCoordinator::OnComplete);
  Open<WelcomeToAppView>([complete](WelcomeToAppView& view) { view.PrimaryAction = complete; }, complete);
}

void OnboardingCoordinator::RunPostOnboarding() {
  std::shared_ptr<PostOnboardingCoordinator> notices = CreatePostOnboardingCoordinator();
  notices->CompleteAction = Step(&OnboardingCoordinator::OnComplete);
  notices->ExitAction = Step(&OnboardingCoordinator::OnExit);
  // With true, the notices turn an exit of the update step into OnComplete; with false, into
  // OnExit. It has to be set before the notices run.
  notices->ScreenWasDisplayed = ScreenWasDisplayed;
  Runner().RunNext(notices);
}

// passAction also runs when the gate is skipped for somebody who has already passed, since no
// SkipAction is set here.
void OnboardingCoordinator::RunParentalLock(const std::string& context, Action passAction, Action failAction,
                                            Action cancelAction) {
  std::shared_ptr<ParentalLockCoordinator> lock = CreateParentalLockCoordinator(context);
  lock->PassAction = std::move(passAction);
  lock->FailAction = std::move(failAction);
  lock->CancelAction = std::move(cancelAction);
  Runner().RunNext(lock);
}

// Takes the context of the single request, whereas the makers below hand on the Context of this
// flow.
std::shared_ptr<ParentalLockCoordinator> OnboardingCoordinator::CreateParentalLockCoordinator(
    const std::string& context) {
  return Factory().CreateCoordinator<ParentalLockCoordinator>(context);
}
std::shared_ptr<BundleUserMigrationCoordinator>
OnboardingCoordinator::CreateBundleUserMigrationCoordinator() {
  return Factory().CreateCoordinator<BundleUserMigrationCoordinator>(Context);
}
std::shared_ptr<BundleUserMigrationUpdateAccountCoordinator>
OnboardingCoordinator::CreateUpdateAccountCoordinator() {
  return Factory().CreateCoordinator<BundleUserMigrationUpdateAccountCoordinator>(Context);
}
std::shared_ptr<PostOnboardingCoordinator> OnboardingCoordinator::CreatePostOnboardingCoordinator() {
  return Factory().CreateCoordinator<PostOnboardingCoordinator>(Context);
}
std::shared_ptr<AccountGetStartedCoordinator> OnboardingCoordinator::CreateAccountGetStartedCoordinator() {
  return Factory().CreateCoordinator<AccountGetStartedCoordinator>(Context);
}

// --- The outcomes

void OnboardingCoordinator::OnComplete() {
  // The model is brought up to date before CompleteAction, so the caller's code already finds the
  // new state.
  Model().Account().SetShouldDisplayGetStarted(false);
  Model().SetHasAcceptedUpdatedPolicies(true);
  SetupSessionInactivity();
  CompleteAction();
}

// Ends the flow when the notices report an exit. The policies count as accepted here too, but the
// get-started flag is left alone.
void OnboardingCoordinator::OnExit() {
  SetupSessionInactivity();
  Model().SetHasAcceptedUpdatedPolicies(true);
  ExitAction();
}

void OnboardingCoordinator::SetupSessionInactivity() {
  Ref<StoreSessionService> service = StoreSessionService::Instance();
  if (!service) return;
  // Captures nothing and looks the facade up when it fires, so it doesn't depend on this
  // coordinator still existing. Assigning replaces the earlier handler. The scene changes only
  // after all screens have closed.
  service->SessionInactivityNavigateToSceneAction = [] {
    StoreFacade* facade = StoreServices::Get<StoreFacade>();
    if (facade) facade->CloseAllThen([facade] { facade->NavigateToSceneAfterSessionInactivity(); });
  };
}

}  // namespace MirelStore
