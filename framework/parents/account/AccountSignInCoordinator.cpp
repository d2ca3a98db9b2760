/*
 * Leads a parent through sign-in to an existing account as a chain of coordinators, which open
 * views and hand control on through the actions their creator set. Unless told to skip it, the
 * outer one tries single sign-on, then asks for an e-mail address, has a code sent and passes to
 * the code form or the password form, which can swap with each other. The address is copied from
 * coordinator to coordinator, while the last code response and the flag that turns codes off are
 * shared through Account(). A separate coordinator has the link for a new password sent.
 */
#include "framework/parents/account/AccountSignInCoordinator.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/parents/account/AccountContactUsCoordinator.h"
#include "framework/parents/account/AccountCreationCoordinator.h"
#include "framework/parents/account/AccountSingleSignOnCoordinator.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/services/StoreHelpers.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace MirelStore {

// --- Which way

Routine AccountSignInCoordinator::RunImpl() {
  // SkipEmailEntry counts only together with an address; set without one, it falls through to the
  // next two cases. If single sign-on fails or is declined, the email form follows. If it
  // succeeds, Finish runs without a form of this coordinator.
  if (SkipEmailEntry && !EmailAddress.empty()) {
    SignIn();
  } else if (SkipSingleSignOn) {
    RunSignInEmailView();
  } else {
    auto signOn = Factory().CreateCoordinator<AccountSingleSignOnCoordinator>("Single Sign On");
    signOn->FailureAction = Step(&AccountSignInCoordinator::RunSignInEmailView);
    signOn->SuccessAction = Step(&AccountSignInCoordinator::Finish);
    Runner().RunNext(signOn);
  }
  co_return;
}

void AccountSignInCoordinator::RunSignInEmailView() {
  Open<AccountSignInEmailView>(
      [self = Self<AccountSignInCoordinator>()](AccountSignInEmailView& view) { self->Wire(view); },
      BackAction);
}

void AccountSignInCoordinator::Wire(AccountSignInEmailView& view) {
  auto self = Self<AccountSignInCoordinator>();
  // Wraps an action so that the address typed so far is stored in EmailAddress before the action
  // runs. Back, Create and About go through it as well as Continue, so the text is still there
  // when the form is opened again. The Ref is tested because the view may be gone by the time the
  // action is called.
  auto collectThen = [self, form = engine::Ref<AccountSignInEmailView>(&view)](Action next) {
    return [self, form, next] {
      if (form) self->EmailAddress = form->EmailAddress();
      next();
    };
  };
  // An address that was typed or passed in wins over the one the account remembers.
  view.PrefilledEmail = EmailAddress.empty() ? Account().UserEmailAddress() : EmailAddress;
  // A wrapper around an empty BackAction would itself count as set, and the view would show a back
  // button that leads nowhere. Left unset, the button is hidden by the view's Bind.
  if (BackAction) view.BackAction = collectThen(BackAction);
  view.ContinueAction = collectThen(Step(&AccountSignInCoordinator::SignIn));
  view.CreateAccountAction =
      collectThen(CreateAccountAction ? CreateAccountAction
                                      : Step(&AccountSignInCoordinator::RunAccountCreationCoordinator));
  view.AboutBundlesAccountsAction = collectThen(
      [self] { self->OpenAboutAccounts(self->Step(&AccountSignInCoordinator::RunSignInEmailView)); });
}

void AccountSignInCoordinator::SignIn() {
  // The flag is set after too many wrong codes; while it is set, sign-in goes by password.
  if (Account().IsSignInWithOneTimePasscodeRetryDisabled) return RunSignInPasswordCoordinator();
  // Tested before the format, so that an empty field gets the notice for a missing address rather
  // than the one for an invalid address.
  if (EmailAddress.empty()) return OpenErrorAsOverlay<ErrorAccountMissingEmailView>();
  if (!StoreHelpers::IsValidEmailAddress(EmailAddress))
    return OpenErrorAsOverlay<ErrorAccountInvalidEmailView>();
  RunGetOneTimePasscode();
}

void AccountSignInCoordinator::RunGetOneTimePasscode() {
  auto request = Factory().CreateCoordinator<AccountGetOneTimePasscodeCoordinator>();
  request->EmailAddress = EmailAddress;
  request->BackAction = Step(&AccountSignInCoordinator::RunSignInEmailView);
  request->SuccessAction = [self =
                                Self<AccountSignInCoordinator>()](const OneTimePasscodeResponseJson& reply) {
    self->OnGetOneTimePasscodeSuccess(reply);
  };
  Runner().RunNext(request);
}
void AccountSignInCoordinator::OnGetOneTimePasscodeSuccess(const OneTimePasscodeResponseJson& reply) {
  // Must come before the next step: the passcode coordinator is not handed the reply but reads it
  // from this cache when it starts.
  Account().CachedOneTimePasscodeResponseJson = reply;
  RunSignInOneTimePasscodeCoordinator();
}

void AccountSignInCoordinator::RunSignInOneTimePasscodeCoordinator() {
  auto signIn = Factory().CreateCoordinator<AccountSignInOneTimePasscodeCoordinator>(Context);
  signIn->EmailAddress = EmailAddress;
  signIn->BackAction = Step(&AccountSignInCoordinator::RunSignInEmailView);
  signIn->CompleteAction = Step(&AccountSignInCoordinator::Finish);
  Runner().RunNext(signIn);
}
void AccountSignInCoordinator::RunSignInPasswordCoordinator() {
  auto signIn = Factory().CreateCoordinator<AccountSignInPasswordCoordinator>(Context);
  signIn->EmailAddress = EmailAddress;
  signIn->BackAction = BackAction;
  signIn->CompleteAction = Step(&AccountSignInCoordinator::Finish);
  Runner().RunNext(signIn);
}

void AccountSignInCoordinator::RunAccountCreationCoordinator() {
  auto self = Self<AccountSignInCoordinator>();
  auto creation = Factory().CreateCoordinator<AccountCreationCoordinator>("Sign In");
  creation->EmailAddress = EmailAddress;
  creation->SkipSingleSignOn = true;
  // The lambdas below are stored in the creation coordinator itself. A shared pointer to it in
  // them would make it keep itself alive, so they hold a weak one.
  std::weak_ptr<AccountCreationCoordinator> other = creation;
  // Brings back the address as it was last entered in the creation flow, on each of its three ways
  // out. If that coordinator is already gone, the old address stays.
  auto takeAddress = [self, other] {
    if (auto flow = other.lock()) self->EmailAddress = flow->EmailAddress;
  };
  creation->BackAction = [self, takeAddress] {
    takeAddress();
    self->BackAction ? self->BackAction() : self->RunSignInEmailView();
  };
  creation->CompleteAction = [self, takeAddress] {
    takeAddress();
    // Calls CompleteAction and not Finish, so a newly created account is not tracked as a
    // successful sign-in.
    self->CompleteAction();
  };
  // The string passed in is ignored, as takeAddress reads the address from the coordinator. SignIn
  // then checks it and goes on without opening the email form again.
  creation->SignInAction = [self, takeAddress](const std::string&) {
    takeAddress();
    self->SignIn();
  };
  Runner().RunNext(creation);
}

void AccountSignInCoordinator::Finish() {
  Track(StoreAnalytics::AccountSignInResult, "Success");
  CompleteAction();
}

// --- A code is sent

Routine AccountGetOneTimePasscodeCoordinator::Request() {
  // Starts as false and is passed to Connect to be filled in, so the device counts as offline
  // unless Connect says otherwise. Offline, no operation is started, and Retry runs this whole
  // routine anew, connection check included.
  bool isReachable = false;
  co_await Connect(isReachable);
  Action retry = Step(&AccountGetOneTimePasscodeCoordinator::Retry);
  if (!isReachable) {
    Track(StoreAnalytics::AccountOtpSignInResult, "ErrorScreen", {{"Error", "No Internet"}});
    OpenRetry<ErrorNoInternetRetryView>(retry, BackAction);
    co_return;
  }
  std::shared_ptr<IAccountGetOneTimePasscodeOperation> operation =
      Account().AccountGetOneTimePasscode(EmailAddress);
  co_await operation;
  if (operation->State() == OperationState::Complete)
    SuccessAction(operation->ResponseJson());
  else
    ReadRefusal(*operation);
}

void AccountGetOneTimePasscodeCoordinator::ReadRefusal(const IAccountGetOneTimePasscodeOperation& operation) {
  using Refused = AccountSignInGetOneTimePasscodeOperationRequestError;
  Refused refused = operation.GetOneTimePasscodeOperationRequestError();
  Track(StoreAnalytics::AccountOtpSignInResult, "ErrorScreen", Failure(operation, NameOf(refused)));
  bool isRequestError = operation.Error() == AccountOperationError::RequestError;
  // The refused operation's own response is handed on as a success, so the caller caches it and
  // opens the passcode form just as it does for a known address. An error view here would give the
  // difference away.
  if (isRequestError && refused == Refused::UnknownEmailError) return SuccessAction(operation.ResponseJson());
  // No retry is offered: it would send the same address again, and this coordinator has no means
  // to edit it. Both buttons lead back to the caller instead.
  if (isRequestError && refused == Refused::InputValidationError)
    return Open<ErrorAccountInvalidEmailView>(
        [back = BackAction](ErrorAccountInvalidEmailView& view) {
          view.CloseAction = view.BackAction = back;
        },
        BackAction);
  OpenRetry<ErrorTroubleConnectingView>(Step(&AccountGetOneTimePasscodeCoordinator::Retry), BackAction);
}

// --- It is typed

Routine AccountSignInOneTimePasscodeCoordinator::RunImpl() {
  RunEnterPasscode();
  co_return;
}

bool AccountSignInOneTimePasscodeCoordinator::IsOneTimePasscodeResponseExpired() const {
  // Compares with the clock of the device. A code still counts as valid at the exact moment of its
  // expiry.
  return DateTimeUtil::UtcNow() > m_Response.ExpirationDateTime();
}

void AccountSignInOneTimePasscodeCoordinator::RunEnterPasscode() {
  // The start and the return from the About page both come through here, so the newest cached
  // response is taken each time. If it ran out in the meantime, a new code is requested before a
  // form is shown.
  m_Response = Account().CachedOneTimePasscodeResponseJson;
  IsOneTimePasscodeResponseExpired() ? RequestPasscode() : RunEnterPasscodeView();
}

void AccountSignInOneTimePasscodeCoordinator::RunEnterPasscodeView(Action onLoaded) {
  // One function wires both views, so the one for a previous passcode has to be a kind of
  // AccountSignInOneTimePasscodeView. onLoaded runs after the wiring, which lets callers put a
  // notice on top of the form just opened.
  auto wire = [self = Self<AccountSignInOneTimePasscodeCoordinator>(),
               onLoaded](AccountSignInOneTimePasscodeView& view) {
    self->Wire(view);
    onLoaded();
  };
  if (m_Response.IsPreviousPasscodeStillValid)
    Open<AccountSignInFromPreviousOneTimePasscodeView>(wire, BackAction);
  else
    Open<AccountSignInOneTimePasscodeView>(wire, BackAction);
}

void AccountSignInOneTimePasscodeCoordinator::Wire(AccountSignInOneTimePasscodeView& view) {
  using Flow = AccountSignInOneTimePasscodeCoordinator;
  auto self = Self<Flow>();
  view.Response = m_Response;
  view.BackAction = BackAction;
  view.ContinueAction = [self, form = engine::Ref<AccountSignInOneTimePasscodeView>(&view)] {
    if (form) self->m_Passcode = form->Passcode();
    // The code may run out while it is being typed, so the expiry is tested again at the press. An
    // expired code is not sent; a new one is requested in its place.
    self->IsOneTimePasscodeResponseExpired() ? self->RequestPasscode() : self->Submit();
  };
  view.AboutBundlesAccountsAction = [self] { self->OpenAboutAccounts(self->Step(&Flow::RunEnterPasscode)); };
  view.UsePasswordAction = Step(&Flow::UsePasswordInstead);
}

Routine AccountSignInOneTimePasscodeCoordinator::SubmitPasscode() {
  using Flow = AccountSignInOneTimePasscodeCoordinator;
  int length = m_Response.format.length;
  // Counts characters, not bytes, against the length the service announced. With a length of 6, an
  // entry of 5 characters gets a notice asking for 6, and no request is made.
  if (static_cast<int>(Utf32(m_Passcode).size()) != length) {
    using Notice = ErrorAccountSignInMissingOneTimePasscodeView;
    OpenErrorAsOverlay<Notice>([length](Notice& view) { view.Digits = length; });
    co_return;
  }
  bool isReachable = false;
  co_await Connect(isReachable);
  if (!isReachable) {
    Track(StoreAnalytics::AccountOtpSignInResult, "Error Screen", {{"Error", "No Internet"}});
    auto self = Self<Flow>();
    OpenRetry<ErrorNoInternetRetryView>(Step(&Flow::Submit), [self] { self->RunEnterPasscodeView(); });
    co_return;
  }
  std::shared_ptr<IAccountSignInOperation> operation =
      Account().AccountSignIn(EmailAddress, m_Passcode, AccountSignInOperationAuthType::OneTimePasscode);
  co_await operation;
  if (operation->State() != OperationState::Complete) {
    Track(StoreAnalytics::AccountOtpSignInResult, "Error Screen",
          Failure(*operation, NameOf(operation->RequestError())));
    ReadRefusal(*operation);
    co_return;
  }
  // The account is changed only after the operation is complete, so a refused code leaves it as it
  // was. The address stored here is the one the email form offers next time.
  Account().SetIsAccountCreationInProgress(false);
  Account().SetUserEmailAddress(EmailAddress);
  OnComplete();
}

void AccountSignInOneTimePasscodeCoordinator::ReadRefusal(const IAccountSignInOperation& operation) {
  using Refused = AccountSignInOperationError;
  auto self = Self<AccountSignInOneTimePasscodeCoordinator>();
  bool isRequestError = operation.Error() == AccountOperationError::RequestError;
  // The service gave no reason that concerns the code, so the code may be right: Retry submits the
  // same m_Passcode again, and back reopens the form.
  if (!isRequestError || operation.RequestError() == Refused::None)
    return OpenRetry<ErrorTroubleConnectingView>(Step(&AccountSignInOneTimePasscodeCoordinator::Submit),
                                                 [self] { self->RunEnterPasscodeView(); });
  if (operation.RequestError() != Refused::TooManyAttempts)
    return RunEnterPasscodeView(
        [self] { self->OpenErrorAsOverlay<ErrorAccountSignInInvalidOneTimePasscodeView>(); });
  // Kept in Account() because others read it: AccountSignInCoordinator::SignIn then goes straight
  // to the password, and the password form no longer offers a code. It is set before the notice
  // opens, so it holds however the parent leaves the notice.
  Account().IsSignInWithOneTimePasscodeRetryDisabled = true;
  RunEnterPasscodeView([self] {
    self->OpenErrorAsOverlay<ErrorPasscodeTooManyAttemptsView>([self](
                                                                   ErrorPasscodeTooManyAttemptsView& view) {
      view.PrimaryAction = [self] { Runner().CloseIfNotBusy([self] { self->RunPasswordCoordinator(); }); };
    });
  });
}

void AccountSignInOneTimePasscodeCoordinator::RequestPasscode() {
  auto self = Self<AccountSignInOneTimePasscodeCoordinator>();
  auto request = Factory().CreateCoordinator<AccountGetOneTimePasscodeCoordinator>();
  request->EmailAddress = EmailAddress;
  // Back shows the form with the old response even if that has expired. Pressing Continue there
  // notices the expiry and leads here again.
  request->BackAction = [self] { self->RunEnterPasscodeView(); };
  request->SuccessAction = [self](const OneTimePasscodeResponseJson& reply) { self->OnNewPasscode(reply); };
  Runner().RunNext(request);
}
void AccountSignInOneTimePasscodeCoordinator::OnNewPasscode(const OneTimePasscodeResponseJson& reply) {
  // The cache and the member are set together, so that a later RunEnterPasscode does not fall back
  // to the expired response. The form opens for the new code with a notice that the earlier one
  // ran out.
  m_Response = Account().CachedOneTimePasscodeResponseJson = reply;
  RunEnterPasscodeView([self = Self<AccountSignInOneTimePasscodeCoordinator>()] {
    self->OpenErrorAsOverlay<ErrorAccountSignInExpiredOneTimePasscodeView>();
  });
}

void AccountSignInOneTimePasscodeCoordinator::UsePasswordInstead() {
  Track(StoreAnalytics::AccountOtpSignInResult, "UsePasswordInstead");
  RunPasswordCoordinator();
}
void AccountSignInOneTimePasscodeCoordinator::RunPasswordCoordinator() {
  // Switching to the password hands on the same BackAction, so back from either form leads to the
  // same place. Completion comes back through OnComplete, so both coordinators report their own
  // success before the caller hears of it.
  auto signIn = Factory().CreateCoordinator<AccountSignInPasswordCoordinator>(Context);
  signIn->EmailAddress = EmailAddress;
  signIn->BackAction = BackAction;
  signIn->CompleteAction = Step(&AccountSignInOneTimePasscodeCoordinator::OnComplete);
  Runner().RunNext(signIn);
}
void AccountSignInOneTimePasscodeCoordinator::OnComplete() {
  Track(StoreAnalytics::AccountOtpSignInResult, "Success");
  CompleteAction();
}

// --- With a password

Routine AccountSignInPasswordCoordinator::RunImpl() {
  RunSignInForm();
  co_return;
}

void AccountSignInPasswordCoordinator::RunForm(Action onLoaded) {
  Open<AccountSignInPasswordView>(
      [self = Self<AccountSignInPasswordCoordinator>(), onLoaded](AccountSignInPasswordView& view) {
        self->Wire(view);
        onLoaded();
      },
      BackAction);
}

void AccountSignInPasswordCoordinator::Wire(AccountSignInPasswordView& view) {
  using Flow = AccountSignInPasswordCoordinator;
  auto self = Self<Flow>();
  auto collectThen = [self, form = engine::Ref<AccountSignInPasswordView>(&view)](Action next) {
    return [self, form, next] {
      if (form) self->m_Password = form->Password();
      next();
    };
  };
  if (BackAction) view.BackAction = collectThen(BackAction);
  view.ContinueAction = collectThen(Step(&Flow::SignIn));
  view.AboutBundlesAccountsAction =
      collectThen([self] { self->OpenAboutAccounts(self->Step(&Flow::RunSignInForm)); });
  view.ResetPasswordAction = collectThen(Step(&Flow::ResetPassword));
  // Left unset, the action makes the view hide its button, so a parent who used up the code
  // attempts cannot return to that form from here.
  if (!Account().IsSignInWithOneTimePasscodeRetryDisabled)
    view.UseOneTimePasscodeAction = collectThen(Step(&Flow::UseOneTimePasscode));
  // Reads the flag and clears it in one step. The refused password is thus filled in only the
  // first time the form opens after the refusal; coming back later from the reset or About page,
  // the field starts empty.
  if (!std::exchange(m_EnteredInvalidPassword, false)) return;
  view.PrefilledPassword = m_Password;
  view.ShowWrongPassword();
}

Routine AccountSignInPasswordCoordinator::SignInWithPassword() {
  using Flow = AccountSignInPasswordCoordinator;
  if (m_Password.empty()) {
    OpenErrorAsOverlay<ErrorAccountSignInMissingPasswordView>();
    co_return;
  }
  bool isReachable = false;
  co_await Connect(isReachable);
  if (!isReachable) {
    Track(StoreAnalytics::AccountPasswordSignInResult, "ErrorScreen", {{"Error", "No Internet"}});
    OpenRetry<ErrorNoInternetRetryView>(Step(&Flow::SignIn), Step(&Flow::RunSignInForm));
    co_return;
  }
  std::shared_ptr<IAccountSignInOperation> operation =
      Account().AccountSignIn(EmailAddress, m_Password, AccountSignInOperationAuthType::Password);
  co_await operation;
  if (operation->State() == OperationState::Complete) {
    Account().SetIsAccountCreationInProgress(false);
    Account().SetUserEmailAddress(EmailAddress);
    OnComplete();
    co_return;
  }
  Track(StoreAnalytics::AccountPasswordSignInResult, "ErrorScreen",
        Failure(*operation, NameOf(operation->RequestError())));
  AccountSignInOperationError refused = operation->RequestError();
  // These two refusals speak against the password itself and count as an attempt. The others open
  // a view with a retry and leave the counter alone.
  if (operation->Error() == AccountOperationError::RequestError &&
      (refused == AccountSignInOperationError::WrongInformation ||
       refused == AccountSignInOperationError::InputValidationError))
    OnInvalidPassword();
  else
    OpenRetry<ErrorTroubleConnectingView>(Step(&Flow::SignIn), Step(&Flow::RunSignInForm));
}

void AccountSignInPasswordCoordinator::OnInvalidPassword() {
  // Must be set before RunForm, since Wire uses it up while the form is opening.
  m_EnteredInvalidPassword = true;
  int most = Prefs().MaxSignInTroubleConnectingErrorsCount;
  // With a limit of 3, the first and second wrong passwords give 1 < 3 and 2 < 3 and show the
  // usual notice. The third gives 3 < 3, which is false, so the counter returns to 0 and the
  // contact notice opens. A limit below 1 means there is none.
  if (++m_PasswordAttemptsCount < most || most < 1)
    return RunForm([self = Self<AccountSignInPasswordCoordinator>()] {
      self->OpenErrorAsOverlay<ErrorAccountSignInInvalidPasswordView>();
    });
  m_PasswordAttemptsCount = 0;
  RunForm(Step(&AccountSignInPasswordCoordinator::OnTooManyAttempts));
}

void AccountSignInPasswordCoordinator::OnTooManyAttempts() {
  // Used when the contact flow is left: the form opens again, and because the counter was reset,
  // the parent has the full number of attempts.
  Action back = Step(&AccountSignInPasswordCoordinator::RunSignInForm);
  OpenErrorAsOverlay<ErrorContactUsView>([back](ErrorContactUsView& view) {
    view.PrimaryAction = [back] {
      Runner().CloseIfNotBusy([back] { AccountContactUsCoordinator::Run(back); });
    };
  });
}

void AccountSignInPasswordCoordinator::ResetPassword() {
  Track(StoreAnalytics::AccountSignInResult, "Forgot Password");
  auto forgot = Factory().CreateCoordinator<AccountForgotPasswordCoordinator>("Sign In");
  forgot->PrefilledEmailAddress = EmailAddress;
  forgot->BackAction = Step(&AccountSignInPasswordCoordinator::RunSignInForm);
  Runner().RunNext(forgot);
}

void AccountSignInPasswordCoordinator::UseOneTimePasscode() {
  // No code is requested here. The new coordinator looks at the cached response and asks for
  // another code only if that one has expired.
  auto signIn = Factory().CreateCoordinator<AccountSignInOneTimePasscodeCoordinator>(Context);
  signIn->EmailAddress = EmailAddress;
  signIn->BackAction = BackAction;
  signIn->CompleteAction = Step(&AccountSignInPasswordCoordinator::OnComplete);
  Runner().RunNext(signIn);
}
void AccountSignInPasswordCoordinator::OnComplete() {
  Track(StoreAnalytics::AccountPasswordSignInResult, "Success");
  CompleteAction();
}

// --- A new password

Routine AccountForgotPasswordCoordinator::RunImpl() {
  // This is a plain function that returns the routine of Reset, not a coroutine itself. That is
  // why the other way out returns an empty routine with return and not co_return.
  if (StoreHelpers::IsValidEmailAddress(PrefilledEmailAddress)) return Reset();
  Log::Warning("[AccountForgotPasswordCoordinator] PrefilledEmailAddress must be set.",
               StoreContext::Store());
  BackAction();
  return {};
}

Routine AccountForgotPasswordCoordinator::Reset() {
  bool isReachable = false;
  co_await Connect(isReachable);
  Action retry = Step(&AccountForgotPasswordCoordinator::Retry);
  if (!isReachable) {
    StoreAnalytics::TrackEvent(StoreAnalytics::AccountResetPasswordResult,
                               {{"Action", "ErrorScreen"}, {"Error", "No Internet"}});
    OpenRetry<ErrorNoInternetRetryView>(retry, BackAction);
    co_return;
  }
  std::shared_ptr<AccountOperation> operation = Account().AccountResetPassword(PrefilledEmailAddress);
  co_await operation;
  bool isSent = operation->State() == OperationState::Complete;
  TrackPlain(StoreAnalytics::AccountResetPasswordResult, {{"Action", isSent ? "Success" : "ErrorScreen"}},
             isSent ? Info() : Failure(*operation));
  if (!isSent) {
    OpenRetry<ErrorTroubleConnectingView>(retry, BackAction);
    co_return;
  }
  // The view gets copies of the address and the back action, so its wiring does not depend on this
  // coordinator. Both of its buttons lead back to the caller.
  Open<AccountCheckEmailView>(
      [address = PrefilledEmailAddress, back = BackAction](AccountCheckEmailView& view) {
        view.AccountEmail = address;
        view.BackAction = view.PrimaryAction = back;
      },
      BackAction);
}

}  // namespace MirelStore
