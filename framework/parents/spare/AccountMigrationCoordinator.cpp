/*
 * Leads a parent from a pitch to an account. The first flow asks the server whether an account is
 * demanded, shows the matching pitch and, by way of the parental lock, starts the second flow,
 * which collects an e-mail address and then a password before the account is created. What the
 * parent entered is kept in the second flow, not in its screens, so a form that is opened again
 * can be filled in from there.
 */
#include "framework/parents/spare/AccountMigrationCoordinator.h"

#include "framework/parents/flows/services/StoreHelpers.h"

using namespace engine;

namespace MirelStore {

// --- The pitch

Routine AccountMigrationCoordinator::RunImpl() {
  if (ShowActivityIndicator) {
    std::shared_ptr<IViewLoader> waiting = Factory().CreateViewLoader<ActivityIndicatorConnectingView>();
    co_await Runner().OpenViewAsCoroutine(waiting);
  }
  IConfigModel::Operation flow = Model().Config().DefineFlow();
  // The flow goes on whatever the outcome; only a complete operation changes the stored answer.
  co_await flow;
  if (flow->State() == OperationState::Complete)
    Account().SetIsAccountCreationForced(flow->Flow().SettingsFlow.ForceAccountCreation);
  m_IsForced = Account().IsAccountCreationForced();  // offline the last answer holds
  StoreAnalytics::TrackEvent(StoreAnalytics::GetStartedImpression,
                             {{"AccountStatus", Account().IsUserSignedIn() ? "Logged in" : "Logged Out"},
                              {"Action", m_IsForced ? "Force Account Creation" : "Pitch Account Creation"}});
  RunPitch();
}

void AccountMigrationCoordinator::TrackPitch(const char* status) {
  StoreAnalytics::TrackEvent(
      StoreAnalytics::NewAccountPitchResult,
      {{"Context", m_IsForced ? "Forced Migration" : "Not Forced"}, {"Status", status}});
}

void AccountMigrationCoordinator::RunPitch() {
  auto self = Self<AccountMigrationCoordinator>();
  Action go = Step(&AccountMigrationCoordinator::OnContinue);
  // The forced pitch gets no CloseAction on its view, and Open receives SkipAction where the other
  // pitch gives CloseAction.
  if (m_IsForced)
    return Open<AccountCreatePitchForcedView>(
        [go](AccountCreatePitchForcedView& view) { view.PrimaryAction = go; }, SkipAction);
  Open<AccountCreatePitchView>(
      [self, go](AccountCreatePitchView& view) {
        view.PrimaryAction = go;
        view.CloseAction = [self] {
          self->TrackPitch("No");
          self->CloseAction();
        };
      },
      CloseAction);
}

void AccountMigrationCoordinator::OnContinue() {
  // This counts the tap on the pitch, before the parental lock comes up.
  TrackPitch("Yes");
  auto self = Self<AccountMigrationCoordinator>();
  std::string context = m_IsForced ? "Force Account Creation" : "Pitch Account Creation";
  // Both the lock and the e-mail screen get this as their way back: it shows the pitch again
  // without asking the server a second time.
  Action again = Step(&AccountMigrationCoordinator::RunPitch);
  auto update = [self, context, again] {
    auto flow = Factory().CreateCoordinator<AccountUpdateCoordinator>(context);
    flow->BackAction = again;
    // Only a forced migration hands its way of skipping on to the next flow.
    if (self->m_IsForced) flow->SkipAction = self->SkipAction;
    flow->CompleteAction = self->CompleteAction;
    Runner().RunNext(flow);
  };
  RunParentalLock(context, update, again);
}

// --- The account

Routine AccountUpdateCoordinator::RunImpl() {
  RunUpdateEmailForm();
  co_return;
}

void AccountUpdateCoordinator::RunUpdateEmailForm() {
  auto self = Self<AccountUpdateCoordinator>();
  Open<AccountMigrationUpdateEmailView>(
      [self](AccountMigrationUpdateEmailView& view) {
        view.PrefilledEmail = self->EmailAddress;
        view.BackAction = self->BackAction;
        // The view is held by a Ref and tested on use, since the action may outlive it; the
        // address stored last is then checked instead.
        view.ContinueAction = [self, form = engine::Ref<AccountMigrationUpdateEmailView>(&view)] {
          if (form) self->EmailAddress = form->EmailAddress();
          self->ValidateEmail();
        };
        view.UseDifferentAccountAction = [self] { self->RunSignIn(); };
      },
      BackAction);
}

void AccountUpdateCoordinator::ValidateEmail() {
  // Tested first, so that a missing address gets its own error and not the one for a malformed
  // address.
  if (EmailAddress.empty()) return OnEmailAddressMissingError();
  if (!StoreHelpers::IsValidEmailAddress(EmailAddress)) return OnEmailAddressNotValidError();
  RunUpdatePasswordForm();
}

void AccountUpdateCoordinator::RunUpdatePasswordForm() {
  using Flow = AccountUpdateCoordinator;
  auto self = Self<Flow>();
  // The first leads back to the address, the second reopens this form after the policy or the
  // terms.
  Action back = Step(&Flow::RunUpdateEmailForm), again = Step(&Flow::RunUpdatePasswordForm);
  Open<AccountMigrationSetPasswordView>(
      [=](AccountMigrationSetPasswordView& view) {
        view.PrefilledPassword = self->Password;
        view.BackAction = back;
        view.ContinueAction = [self, form = engine::Ref<AccountMigrationSetPasswordView>(&view)] {
          if (form) self->Password = form->Password();
          self->RunAccountCreationOperation();
        };
        view.PrivacyPolicyAction = [self, again] { self->OpenPolicy(again); };
        view.TermsOfUseAction = [self, again] { self->OpenTerms(again); };
      },
      back);
}

void AccountUpdateCoordinator::OnSuccess() {
  // The action is copied into the lambda, so the button doesn't need this flow any more.
  Open<AccountMigrationCompletedView>(
      [done = CompleteAction](AccountMigrationCompletedView& view) { view.PrimaryAction = done; },
      CompleteAction);
}

}  // namespace MirelStore
