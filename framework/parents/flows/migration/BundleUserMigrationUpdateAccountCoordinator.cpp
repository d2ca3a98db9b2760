/*
 * Takes an email address and then a password, checks each, and keeps the accepted values in
 * inherited fields before starting the inherited account creation. The email screen can also
 * branch off to signing in, which either comes back to it or ends in a welcome screen. A created
 * account ends in a success screen instead. The flow is left through OnBack, OnCancel or
 * OnComplete, which pass control to the actions set by whoever runs it.
 */
#include "framework/parents/flows/migration/BundleUserMigrationUpdateAccountCoordinator.h"

#include "engine/core/Log.h"
#include "framework/parents/account/AccountSignInCoordinator.h"
#include "framework/parents/flows/migration/BundleUserMigrationViews.h"
#include "framework/parents/flows/services/StoreHelpers.h"

using namespace engine;
using namespace MirelStore;

namespace MirelBundleUserMigration {

using Flow = BundleUserMigrationUpdateAccountCoordinator;

static constexpr const char* kEmailResult = "Lifetime Update Email Screen Result";
static constexpr const char* kPasswordResult = "Lifetime Update Password Screen Result";

static void LogStep(const char* step) {
  Log::Info(std::string("[BundleUserMigrationUpdateAccountCoordinator] ") + step + "()");
}

void Flow::TrackScreen(const char* event, const char* action, const char* error) const {
  TrackPlain(event, {{"Action", action}, {"Context", AttemptContext()}, {"Error", error}});
}
Action Flow::TrackThen(const char* event, const char* action, Action next) {
  // The event goes out before the next step, which may open another screen. Event and action are
  // kept as bare pointers, so they must outlive the returned action; the callers here pass
  // constants and literals.
  return [self = Self<Flow>(), event, action, next] {
    self->TrackScreen(event, action);
    next();
  };
}

Routine Flow::RunImpl() {
  LogStep("RunUpdateAccount");
  // The lock stands before the first form; backing out of it leaves the whole flow through OnBack.
  RunParentalLock(Context, Step(&Flow::RunUpdateEmailView), Step(&Flow::OnBack));
  co_return;
}

// --- The address

void Flow::RunEmailForm(Action onLoaded) {
  LogStep("RunUpdateEmailView");
  auto self = Self<Flow>();
  using View = BundleUserMigrationUpdateEmailView;
  Open<View>(
      [self, onLoaded](View& view) {
        // After "Back" from the password screen, this is the address that passed the checks, so
        // parents needn't type it again.
        view.PrefilledEmail = self->EmailAddress;
        view.CloseAction = self->TrackThen(kEmailResult, "Close", self->Step(&Flow::OnCancel));
        // The reference is tested at the click, and nothing is validated if the view is gone.
        view.ContinueAction = [self, form = engine::Ref<View>(&view)] {
          if (form) self->ValidateEmailAddress(form->EmailAddress());
        };
        view.UseDifferentAccountAction =
            self->TrackThen(kEmailResult, "Different Account", self->Step(&Flow::RunSignIn));
        // RunUpdateEmailView passes an empty action, so onLoaded can't be counted on to hold a
        // step.
        onLoaded();
      },
      Step(&Flow::OnCancel));
}

void Flow::ValidateEmailAddress(const std::string& address) {
  // Empty text is tested before the format, so that tracking and the error screen can tell
  // "Missing" from "Invalid".
  if (address.empty()) {
    TrackScreen(kEmailResult, "Error", "Missing");
    return OnEmailAddressMissingError();
  }
  if (!StoreHelpers::IsValidEmailAddress(address)) {
    TrackScreen(kEmailResult, "Error", "Invalid");
    return OnEmailAddressNotValidError();
  }
  TrackScreen(kEmailResult, "Continue");
  // Set only after both checks, so a rejected entry leaves an earlier accepted address in place.
  EmailAddress = address;
  RunForm({});
}

// --- The password

void Flow::RunForm(Action onLoaded) {
  LogStep("RunUpdatePasswordView");
  auto self = Self<Flow>();
  using View = BundleUserMigrationUpdatePasswordView;
  Open<View>(
      [self, onLoaded](View& view) {
        // The policy and terms pages get this as their way back; it opens the password form anew
        // with no extra step on loading.
        Action again = [self] { self->RunForm({}); };
        // Captures by reference, so it may be used only while this callback runs. The actions it
        // returns hold their own copies and can be kept by the view.
        auto then = [&](const char* action, Action next) {
          return self->TrackThen(kPasswordResult, action, std::move(next));
        };
        view.BackAction = then("Back", self->Step(&Flow::RunUpdateEmailView));
        view.CloseAction = then("Close", self->Step(&Flow::OnCancel));
        view.PrivacyPolicyAction = then("Privacy", [self, again] { self->OpenPolicy(again); });
        view.TermsOfUseAction = then("Terms", [self, again] { self->OpenTerms(again); });
        view.ContinueAction = [self, form = engine::Ref<View>(&view)] {
          if (form) self->ValidatePassword(form->Password(), form->IsPolicyAndTermsChecked());
        };
        onLoaded();
      },
      Step(&Flow::OnCancel));
}

void Flow::ValidatePassword(const std::string& password, bool agreed) {
  // The checks run in the order missing, too short, not agreed, and stop at the first failure, so
  // one attempt reports one error.
  if (password.empty()) {
    TrackScreen(kPasswordResult, "Error", "Missing");
    return OpenErrorAsOverlay<ErrorAccountCreationMissingPasswordView>();
  }
  if (!IsLongEnough(password)) {
    TrackScreen(kPasswordResult, "Error", "TooShort");
    return OpenErrorAsOverlay<ErrorAccountCreationInvalidPasswordView>();
  }
  // Both values are stored before the agreement is tested, so they are already set when
  // OnPolicyAndTermsOfUseError runs.
  Password = password;
  IsPolicyAndTermsChecked = agreed;
  if (!agreed) {
    TrackScreen(kPasswordResult, "Error", "PolicyNotChecked");
    return OnPolicyAndTermsOfUseError();
  }
  TrackScreen(kPasswordResult, "Continue");
  LogStep("RunAccountCreate");
  RunAccountCreationOperation();
}

// --- An account that is there already

void Flow::RunSignIn() {
  LogStep("RunAccountSignIn");
  // Builds a way out of the sign-in that sends its status first and then calls the given member on
  // this coordinator.
  auto end = [self = Self<Flow>()](const char* status, void (Flow::*next)()) {
    return [self, status, next] {
      TrackPlain("Lifetime Existing Account Sign In Result", {{"Status", status}});
      ((*self).*next)();
    };
  };
  auto signIn = Factory().CreateCoordinator<AccountSignInCoordinator>();
  // Going back and asking to create an account both count as "No" and return to the email form.
  signIn->BackAction = signIn->CreateAccountAction = end("No", &Flow::RunUpdateEmailView);
  signIn->CompleteAction = end("Yes", &Flow::RunWelcomeToAppView);
  Runner().RunNext(signIn);
}

// --- The end

void Flow::OnSuccess() {
  TrackScreen("Lifetime Account Creation Success", "Success");
  LogStep("RunMigrationSuccessView");
  // The button and Open itself share this step, so both lead to OnComplete.
  Action done = Step(&Flow::OnComplete);
  Open<BundleUserMigrationSuccessView>(
      [done](BundleUserMigrationSuccessView& view) { view.PrimaryAction = done; }, done);
}

// Reached after signing in to an existing account, where nothing was created, so the success
// screen and its event don't apply.
void Flow::RunWelcomeToAppView() {
  LogStep("RunWelcomeToAppView");
  Action done = Step(&Flow::OnComplete);
  Open<WelcomeToAppView>([done](WelcomeToAppView& view) { view.PrimaryAction = done; }, done);
}

void Flow::OnBack() {
  LogStep("OnBack");
  BackAction();
}
void Flow::OnCancel() {
  LogStep("OnCancel");
  CancelAction();
}
void Flow::OnComplete() {
  LogStep("OnComplete");
  CompleteAction();
}

}  // namespace MirelBundleUserMigration
