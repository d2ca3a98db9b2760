/*
 * Leads a parent from single sign-on, through an agreement where the region demands one, to the
 * form that creates an account. The coordinator's members hold what was typed while views come and
 * go: Collect takes it out of the form, and Wire puts most of it back into the next one. Create
 * checks the input, tests the connection and sends the request, and refusals lead back to the form
 * or to a notice. The smaller coordinators wrap this flow: one resumes an unfinished creation, one
 * handles an address already in use, and one asks for the agreement.
 */
#include "framework/parents/account/AccountCreationCoordinator.h"

#include <algorithm>
#include <array>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "framework/parents/account/AccountContactUsCoordinator.h"
#include "framework/parents/account/AccountSignInCoordinator.h"
#include "framework/parents/account/AccountSingleSignOnCoordinator.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/services/StoreHelpers.h"
#include "framework/texts/Locale.h"

using namespace engine;

namespace MirelStore {

// A failed single sign-on isn't the end; it leads on to the form, just as skipping it does.
Routine AccountCreationCoordinator::RunImpl() {
  if (SkipSingleSignOn) {
    RunAccountCreation();
    co_return;
  }
  auto signOn = Factory().CreateCoordinator<AccountSingleSignOnCoordinator>("Single Sign On");
  signOn->SuccessAction = Step(&AccountCreationCoordinator::OnSuccess);
  signOn->FailureAction = Step(&AccountCreationCoordinator::RunAccountCreation);
  Runner().RunNext(signOn);
}

// Some regions demand an agreement before anything else.
void AccountCreationCoordinator::RunAccountCreation() {
  constexpr std::array kRestricted{"CN", "TW", "HK", "MO"};
  const std::string& region = MirelLocalization::Locale::Current().CountryCode();
  // An unknown region is logged and then treated as unrestricted, since an empty code matches none
  // of the entries.
  if (region.empty())
    Log::Warning("[AccountCreationCoordinator] Could not get region code.", StoreContext::Store());
  bool isRestricted = std::find(kRestricted.begin(), kRestricted.end(), region) != kRestricted.end();
  if (!isRestricted || Model().IsDataCollectionAllowed()) return RunAccountCreationForm();
  auto consent = Factory().CreateCoordinator<AccountDataCollectionCoordinator>("Account Creation");
  consent->BackAction = BackAction;
  // Comes back to this same method. Submit has stored the agreement by then, so the second pass
  // goes on to the form instead of asking again.
  consent->CompleteAction = Step(&AccountCreationCoordinator::RunAccountCreation);
  Runner().RunNext(consent);
}

// --- The form

void AccountCreationCoordinator::RunForm(Action onLoaded) {
  Open<AccountCreationView>(
      [self = Self<AccountCreationCoordinator>(), onLoaded](AccountCreationView& view) {
        // Wiring comes first, so whatever onLoaded opens on top finds a form that is filled and
        // working.
        self->Wire(view);
        onLoaded();
      },
      BackAction);
}

// Keeps the input beyond the life of the view, so a form opened later can show it and Create can
// read it.
void AccountCreationCoordinator::Collect(const AccountCreationView& view) {
  EmailAddress = view.EmailAddress();
  Password = view.Password();
  IsPolicyAndTermsChecked = view.IsPolicyAndTermsChecked();
}

void AccountCreationCoordinator::Wire(AccountCreationView& view) {
  auto self = Self<AccountCreationCoordinator>();
  engine::Ref<AccountCreationView> form = &view;
  // Makes an action that first saves the input and then goes on. If the view is gone, the values
  // saved last stay in use.
  auto collectThen = [self, form](auto next) {
    return [self, form, next] {
      if (form) self->Collect(*form);
      next(*self);
    };
  };
  using Flow = AccountCreationCoordinator;
  // Opens a new form after a visit to the policy or the terms. The address and the tick return,
  // but the password has to be typed again.
  Action reopen = Step(&Flow::RunAccountCreationForm);
  view.PrefilledEmail = EmailAddress;
  view.SetIsPolicyAndTermsChecked(IsPolicyAndTermsChecked);
  if (BackAction) view.BackAction = collectThen([](Flow& flow) { flow.BackAction(); });
  // A caller's own sign-in takes precedence and gets an empty address here. Without one, this
  // coordinator runs the sign-in itself.
  view.SignInAction = collectThen(
      [](Flow& flow) { flow.SignInAction ? flow.SignInAction(std::string()) : flow.RunSignIn(); });
  view.ContinueAction = collectThen([](Flow& flow) { flow.RunAccountCreationOperation(); });
  view.PrivacyPolicyAction = collectThen([reopen](Flow& flow) { flow.OpenPolicy(reopen); });
  view.TermsOfUseAction = collectThen([reopen](Flow& flow) { flow.OpenTerms(reopen); });
  view.AboutBundlesAccountsAction = collectThen([reopen](Flow& flow) { flow.OpenAboutAccounts(reopen); });
  // The flag works once. Only the form opened right after a refused password shows that password
  // again, with the mark for a wrong one.
  if (!std::exchange(m_EnteredInvalidPassword, false)) return;
  view.PrefilledPassword = Password;
  view.ShowWrongPassword();
}

void AccountCreationCoordinator::RunSignIn() {
  auto self = Self<AccountCreationCoordinator>();
  auto signIn = Factory().CreateCoordinator<AccountSignInCoordinator>("Account Creation");
  signIn->EmailAddress = EmailAddress;
  // With an address already typed, the sign-in needn't ask for it.
  signIn->SkipEmailEntry = !EmailAddress.empty();
  signIn->SkipSingleSignOn = true;
  // The callbacks below are stored in the sign-in itself. A shared_ptr in them would make it own
  // itself, and it would never be freed.
  std::weak_ptr<AccountSignInCoordinator> other = signIn;
  auto takeAddress = [self, other] {
    if (auto flow = other.lock()) self->EmailAddress = flow->EmailAddress;
  };
  // With a CloseAction, the sign-in gets no back action from here.
  if (!CloseAction)
    signIn->BackAction = [self, takeAddress] {
      takeAddress();
      self->BackAction ? self->BackAction() : self->RunAccountCreationForm();
    };
  // An address changed during the sign-in is taken over first, so the form opens with the latest
  // one.
  signIn->CreateAccountAction = [self, takeAddress] {
    takeAddress();
    self->RunAccountCreationForm();
  };
  signIn->CompleteAction = [self, takeAddress] {
    takeAddress();
    self->OnSuccess();
  };
  Runner().RunNext(signIn);
}

void AccountCreationCoordinator::OpenPage(const char* event, const std::string& url, Action back) {
  StoreAnalytics::TrackEvent(event, {{"Context", "Create Account"}});
  // Runs `back` right after opening the address, so the form is there again when the user returns
  // to the app.
  auto open = [url, back] {
    Application::OpenAddress(url);
    back();
  };
  RunParentalLock("Outbound Link", open, back, true);
}
void AccountCreationCoordinator::OpenPolicy(Action back) {
  OpenPage(StoreAnalytics::LinkToPrivacyPolicy, Prefs().AccountPrivacyPolicyUrl, std::move(back));
}
void AccountCreationCoordinator::OpenTerms(Action back) {
  OpenPage(StoreAnalytics::LinkToTermsOfUse, Prefs().AccountTermsOfUseUrl, std::move(back));
}

// --- The account

bool AccountCreationCoordinator::IsLongEnough(const std::string& password) {
  constexpr int kShortest = 8;
  // Counts code points and not bytes: six umlauts take twelve bytes in UTF-8 but count as six,
  // which is too short.
  return Utf32(password).size() >= kShortest;
}

// Reports only the first thing that is wrong, in the order address, password, tick. The tick comes
// last because its notice can set it and continue straight away, which needs the rest to be valid.
bool AccountCreationCoordinator::IsInputValid() {
  if (EmailAddress.empty())
    OnEmailAddressMissingError();
  else if (!StoreHelpers::IsValidEmailAddress(EmailAddress))
    OnEmailAddressNotValidError();
  else if (Password.empty())
    OpenErrorAsOverlay<ErrorAccountCreationMissingPasswordView>();
  else if (!IsLongEnough(Password))
    OnInvalidPasswordError();
  else if (!IsPolicyAndTermsChecked)
    OnPolicyAndTermsOfUseError();
  else
    return true;
  return false;
}

Routine AccountCreationCoordinator::Create() {
  // The check has already opened the matching error, so there is nothing left to do here.
  if (!IsInputValid()) co_return;
  bool isReachable = false;
  co_await Connect(isReachable);
  Action retry = Step(&AccountCreationCoordinator::RunAccountCreationOperation),
         reopen = Step(&AccountCreationCoordinator::RunAccountCreationForm);
  if (!isReachable) {
    Track(StoreAnalytics::CreateAccountResult, "ErrorScreen", {{"Error", "No Internet"}});
    OpenRetry<ErrorNoInternetRetryView>(retry, reopen);
    co_return;
  }
  std::shared_ptr<IAccountCreationOperation> operation = Account().AccountCreation(EmailAddress, Password);
  co_await operation;
  if (operation->State() != OperationState::Complete) {
    Track(StoreAnalytics::CreateAccountResult, "ErrorScreen",
          Failure(*operation, NameOf(operation->RequestError())));
    ReadRefusal(*operation);
    co_return;
  }
  // Ends the creation in progress before OnSuccess hands over, so
  // AccountCompleteCreationCoordinator won't offer it again.
  Account().SetIsAccountCreationInProgress(false);
  Account().SetUserEmailAddress(EmailAddress);
  Track(StoreAnalytics::CreateAccountResult, "Success");
  OnSuccess();
}

void AccountCreationCoordinator::ReadRefusal(const IAccountCreationOperation& operation) {
  using Refused = AccountCreationOperationError;
  // The request error is consulted only when the operation failed with RequestError; other
  // failures count as trouble with the connection.
  if (operation.Error() != AccountOperationError::RequestError) return TroubleConnecting();
  switch (operation.RequestError()) {
    case Refused::EmailAlreadyExists:
      return OnAccountAlreadyExistError();
    case Refused::InvalidPassword:
      return OnInvalidPasswordError();
    case Refused::InvalidEmail:
      // Opens the form first and hands over the error as the step that follows.
      return RunEmailForm(Step(&AccountCreationCoordinator::OnEmailAddressNotValidError));
    default:
      TroubleConnecting();
  }
}

// --- What goes wrong

void AccountCreationCoordinator::OnInvalidPasswordError() {
  // Set before the form opens, because Wire reads it while setting up the view.
  m_EnteredInvalidPassword = true;
  RunForm([self = Self<AccountCreationCoordinator>()] {
    self->OpenErrorAsOverlay<ErrorAccountCreationInvalidPasswordView>();
  });
}

void AccountCreationCoordinator::OnPolicyAndTermsOfUseError() {
  using Notice = ErrorAccountCreationConfirmPolicyAndTermsView;
  OpenErrorAsOverlay<Notice>([self = Self<AccountCreationCoordinator>()](Notice& view) {
    view.PrimaryAction = [self] {
      // The tick is set in the callback and not on the press itself; then the creation starts
      // again with the input already saved.
      Runner().CloseIfNotBusy([self] {
        self->IsPolicyAndTermsChecked = true;
        self->RunAccountCreationOperation();
      });
    };
    view.PrivacyAction = [] { Application::OpenAddress(Prefs().AccountPrivacyPolicyUrl); };
    view.TermsAction = [] { Application::OpenAddress(Prefs().AccountTermsOfUseUrl); };
  });
}

void AccountCreationCoordinator::OnAccountAlreadyExistError() {
  auto self = Self<AccountCreationCoordinator>();
  auto exists = Factory().CreateCoordinator<AccountAlreadyExistsCoordinator>(Context);
  exists->EmailAddress = EmailAddress;
  // Going back leads to the form for another address, while signing in passes on the address that
  // is already known.
  exists->BackAction = [self] { self->RunEmailForm({}); };
  exists->SignInAction = [self] {
    self->SignInAction ? self->SignInAction(self->EmailAddress) : self->RunSignIn();
  };
  Runner().RunNext(exists);
}

// Who can't go back may skip it after some failures.
void AccountCreationCoordinator::TroubleConnecting() {
  Action reopen = Step(&AccountCreationCoordinator::RunAccountCreationForm),
         skip = Step(&AccountCreationCoordinator::SkipCreation);
  int most = Prefs().MaxCreationTroubleConnectingErrorsCount;
  // With a limit of 3, the first two failures offer a retry, and the third opens the full screen
  // with the way to skip and starts the count over. With a BackAction the count isn't touched, and
  // a limit below 1 turns skipping off.
  if (BackAction || ++m_TroubleConnectingErrorsCount < most || most < 1)
    return OpenRetry<ErrorTroubleConnectingView>(
        Step(&AccountCreationCoordinator::RunAccountCreationOperation), reopen);
  m_TroubleConnectingErrorsCount = 0;
  using Notice = AccountTroubleConnectingFullscreenErrorView;
  Open<Notice>(
      [reopen, skip](Notice& view) {
        view.BackAction = view.PrimaryAction = reopen;
        view.SecondaryAction = skip;
      },
      reopen);
}

// Counts the skip and, once the limit is reached, ends the creation in progress. With a limit of
// 2, the first skip stores 1 and changes nothing else, while the second clears the flag. A limit
// of 0 leaves the flag alone.
void AccountCreationCoordinator::SkipCreation() {
  Track(StoreAnalytics::CreateAccountResult, "Skip");
  int skipped = Account().AccountCreationSkippedCount() + 1, most = Prefs().MaxAccountCreationSkippedCount;
  Account().SetAccountCreationSkippedCount(skipped);
  if (most > 0 && skipped >= most && Account().IsAccountCreationInProgress())
    Account().SetIsAccountCreationInProgress(false);
  SkipAction();
}

// --- Around it

Routine AccountCompleteCreationCoordinator::RunImpl() {
  // Nothing is left to complete when no creation is in progress or the user is signed in. The flag
  // is cleared for the second case, where it may still be set.
  if (!Account().IsAccountCreationInProgress() || Account().IsUserSignedIn()) {
    Account().SetIsAccountCreationInProgress(false);
    ExitAction();
    co_return;
  }
  // Runs only when the creation is really offered, not on the early exit above.
  ImpressionAction();
  auto creation = Factory().CreateCoordinator<AccountCreationCoordinator>("Complete Creation");
  creation->BackAction = BackAction;
  creation->CompleteAction = CompleteAction;
  creation->SkipAction = SkipAction;
  Runner().RunNext(creation);
}

Routine AccountAlreadyExistsCoordinator::RunImpl() {
  auto self = Self<AccountAlreadyExistsCoordinator>();
  // Wraps an action so that the choice is tracked before the action leads away from this screen.
  auto answer = [self](const char* name, Action action) {
    return [self, name, action] {
      self->Track(StoreAnalytics::AccountExistsResult, name);
      action();
    };
  };
  // Closing the letter continues with BackAction, as the back button here would.
  auto contact = [self] { AccountContactUsCoordinator::Run(self->BackAction); };
  Open<AccountAlreadyExistsView>(
      [=](AccountAlreadyExistsView& view) {
        view.AccountEmail = self->EmailAddress;
        view.BackAction = answer("Back", self->BackAction);
        view.PrimaryAction = answer("Sign In", self->SignInAction);
        view.SecondaryAction = answer("Contact Us", contact);
      },
      BackAction);
  co_return;
}

Routine AccountDataCollectionCoordinator::RunImpl() {
  auto self = Self<AccountDataCollectionCoordinator>();
  Open<AccountDataCollectionView>(
      [self](AccountDataCollectionView& view) {
        view.BackAction = self->BackAction;
        view.ContinueAction = [self, form = engine::Ref<AccountDataCollectionView>(&view)] {
          // If the view is gone, this counts as not agreed.
          self->Submit(form && form->HasAgreed());
        };
      },
      BackAction);
  co_return;
}
void AccountDataCollectionCoordinator::Submit(bool hasAgreed) {
  // Stored before CompleteAction, because RunAccountCreation reads it again to decide whether to
  // ask. A refusal is stored, too, and leads to a notice.
  Model().SetDataCollectionAllowed(hasAgreed);
  hasAgreed ? CompleteAction() : OpenErrorAsOverlay<ErrorAccountDataCollectionView>();
}

}  // namespace MirelStore
