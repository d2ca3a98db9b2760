/*
 * Leads parents through the migration as a chain of steps, each screen's button starting the next
 * one. After the welcome and the parental lock, the acceptance kept in the model decides between
 * the policies and a plain info screen. The policies run in a coordinator of their own, which
 * reports back through its complete and back actions; these have to be set before it is run.
 */
#include "framework/parents/flows/migration/BundleUserMigrationCoordinator.h"

#include "engine/device/Application.h"
#include "framework/parents/flows/services/Definitions.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;
using namespace MirelStore;

namespace MirelBundleUserMigration {

static constexpr const char* kContext = "Bundle User Migration";
static constexpr const char* kComplete = "Bundle User Migration Complete";
static constexpr const char* kPoliciesImpression = "Bundle User Migration Updated Policies Impression";
static constexpr const char* kPoliciesResult = "Bundle User Migration Updated Policies Result";

Routine BundleUserMigrationCoordinator::RunImpl() {
  // With account migration switched off in the settings, the flow completes at once and opens no
  // screen.
  Prefs().EnableAccountMigration ? RunGetStarted() : OnComplete();
  co_return;
}

void BundleUserMigrationCoordinator::TrackEnd(const char* action, const char* status) const {
  // Sent with "Back" and "No" when parents leave the policies, and with "Continue" and "Yes" after
  // the info screen.
  Track(kComplete, action, {{"Status", status}});
}

void BundleUserMigrationCoordinator::RunGetStarted() {
  Open<BundleUserMigrationGetStartedView>(
      [go = Step(&BundleUserMigrationCoordinator::OnGetStartedComplete)](
          BundleUserMigrationGetStartedView& view) {
        view.GetStartedAction = go;
        TrackPlain(StoreAnalytics::GetStartedImpression,
                   {{"Context", kContext},
                    {"AccountStatus", Account().IsUserSignedIn() ? "Logged in" : "Logged Out"},
                    {"Action", "Get Started"}});
      },
      Step(&BundleUserMigrationCoordinator::OnComplete));
}

void BundleUserMigrationCoordinator::OnGetStartedComplete() {
  TrackPlain(StoreAnalytics::GetStartedScreenResult, {{"Context", kContext}});
  // The lock has two ways out: on to the choice between policies and info, or back to the welcome
  // screen.
  RunParentalLock(kContext, Step(&BundleUserMigrationCoordinator::OnParentalLockComplete),
                  Step(&BundleUserMigrationCoordinator::RunGetStarted));
}

void BundleUserMigrationCoordinator::OnParentalLockComplete() {
  if (!Model().HasAcceptedUpdatedPolicies()) return RunUpdatedPolicies();
  RunInfoView(Step(&BundleUserMigrationCoordinator::OnInfoComplete));
}

void BundleUserMigrationCoordinator::RunUpdatedPolicies() {
  auto policies = Factory().CreateCoordinator<BundleUserMigrationUpdatedPoliciesCoordinator>();
  // Acceptance is recorded before the flow goes on, so a later pass through OnParentalLockComplete
  // takes the info screen instead of asking again.
  policies->CompleteAction = [self = Self<BundleUserMigrationCoordinator>()] {
    Model().SetHasAcceptedUpdatedPolicies(true);
    self->OnUpdatedPoliciesComplete();
  };
  policies->BackAction = Step(&BundleUserMigrationCoordinator::OnUpdatedPoliciesBack);
  Runner().RunNext(policies);
}

void BundleUserMigrationCoordinator::OnUpdatedPoliciesBack() {
  TrackEnd("Back", "No");
  RunGetStarted();
}

void BundleUserMigrationCoordinator::RunInfoView(Action complete) {
  // The same step is given to the button and to Open itself, so both lead on to the end of the
  // flow.
  Open<BundleUserMigrationInfoView>(
      [complete](BundleUserMigrationInfoView& view) { view.PrimaryAction = complete; }, complete);
}

void BundleUserMigrationCoordinator::OnInfoComplete() {
  TrackEnd("Continue", "Yes");
  RunComplete();
}

// --- The new policies

Routine BundleUserMigrationUpdatedPoliciesCoordinator::RunImpl() {
  // Only opens the screen; the routine is then done, and the rest happens in the actions set on
  // the view.
  RunPolicies();
  co_return;
}

void BundleUserMigrationUpdatedPoliciesCoordinator::RunPolicies() {
  auto self = Self<BundleUserMigrationUpdatedPoliciesCoordinator>();
  using View = BundleUserMigrationUpdatedPoliciesView;
  Open<View>(
      [self](View& view) {
        view.BackAction = self->BackAction;
        // The link's name, such as "Terms of Use", comes from the view and becomes the action in
        // the tracked result.
        view.NavigateToUrlAction = [self](const std::string& name, const View::Page& page) {
          self->RunOutBoundUrl(name, page);
        };
        // The view is held by a reference that is tested at the click; if it is empty, the click
        // counts as not agreed.
        view.ContinueAction = [self, form = engine::Ref<View>(&view)] {
          self->Submit(form && form->HasAgreed());
        };
        TrackPlain(kPoliciesImpression, {{"Context", self->Context}});
      },
      BackAction);
}

void BundleUserMigrationUpdatedPoliciesCoordinator::Submit(bool accepted) {
  Track(kPoliciesResult, "Continue", {{"Status", accepted ? "Yes" : "No"}});
  // Without agreement CompleteAction isn't called, so the model records no acceptance; a notice
  // opens as an overlay instead.
  accepted ? CompleteAction() : OnPoliciesNotAccepted();
}

void BundleUserMigrationUpdatedPoliciesCoordinator::OnPoliciesNotAccepted() {
  OpenErrorAsOverlay<BundleUserMigrationUpdatedPoliciesNotAcceptedView>();
}

void BundleUserMigrationUpdatedPoliciesCoordinator::RunOutBoundUrl(
    const std::string& actionContext, const BundleUserMigrationUpdatedPoliciesView::Page& page) {
  Track(kPoliciesResult, actionContext);
  // The policies screen is closed before the lock runs. Both ways out of the lock therefore end in
  // RunPolicies, which opens it afresh.
  Runner().CloseIfNotBusy();
  Action again = Step(&BundleUserMigrationUpdatedPoliciesCoordinator::RunPolicies);
  auto open = [page, again] {
    // The page opens only from the lock's success step, and the policies screen is opened again
    // right after it.
    Application::OpenAddress(page->Url());
    again();
  };
  RunParentalLock(Context, open, again);
}

}  // namespace MirelBundleUserMigration
