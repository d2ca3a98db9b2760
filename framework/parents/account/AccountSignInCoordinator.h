#pragma once
// All ways to sign in to an account that exists: with the token of another app, with a code that comes by
// e-mail, or with a password.
#include "framework/parents/account/AccountFlow.h"

namespace MirelStore {

class AccountSignInCoordinator : public AccountFlow {
 public:
  bool SkipSingleSignOn = false, SkipEmailEntry = false;  // the latter when the address is known
  engine::Action BackAction, CompleteAction, CreateAccountAction;
  std::string EmailAddress;
  engine::Routine RunImpl() override;

 private:
  void RunSignInEmailView();
  void Wire(AccountSignInEmailView& view);
  void SignIn();
  void RunGetOneTimePasscode();
  void OnGetOneTimePasscodeSuccess(const OneTimePasscodeResponseJson& reply);
  void RunSignInOneTimePasscodeCoordinator();
  void RunSignInPasswordCoordinator();
  void RunAccountCreationCoordinator();
  void Finish();
};

// Has a code sent. Whether the address has an account or not, it goes on in the same way: nobody learns whose
// accounts there are.
class AccountGetOneTimePasscodeCoordinator : public AccountFlow {
 public:
  std::string EmailAddress;
  engine::Action BackAction;
  engine::Delegate<void(const OneTimePasscodeResponseJson&)> SuccessAction;
  engine::Routine RunImpl() override { return Request(); }

 private:
  void Retry() { RunStep(Request()); }
  engine::Routine Request();
  void ReadRefusal(const IAccountGetOneTimePasscodeOperation& operation);
};

class AccountSignInOneTimePasscodeCoordinator : public AccountFlow {
 public:
  engine::Action BackAction, CompleteAction;
  std::string EmailAddress;
  engine::Routine RunImpl() override;

 private:
  bool IsOneTimePasscodeResponseExpired() const;
  void RunEnterPasscode();
  void RunEnterPasscodeView(engine::Action onLoaded = {});
  void Wire(AccountSignInOneTimePasscodeView& view);
  void Submit() { RunStep(SubmitPasscode()); }
  engine::Routine SubmitPasscode();
  void ReadRefusal(const IAccountSignInOperation& operation);
  void RequestPasscode();
  void OnNewPasscode(const OneTimePasscodeResponseJson& reply);
  void UsePasswordInstead();
  void RunPasswordCoordinator();
  void OnComplete();
  OneTimePasscodeResponseJson m_Response;
  std::string m_Passcode;
};

class AccountSignInPasswordCoordinator : public AccountFlow {
 public:
  engine::Action BackAction, CompleteAction;
  std::string EmailAddress;
  engine::Routine RunImpl() override;

 private:
  void RunSignInForm() { RunForm({}); }
  void RunForm(engine::Action onLoaded);
  void Wire(AccountSignInPasswordView& view);
  void SignIn() { RunStep(SignInWithPassword()); }
  engine::Routine SignInWithPassword();
  void OnInvalidPassword();
  void OnTooManyAttempts();
  void ResetPassword();
  void UseOneTimePasscode();
  void OnComplete();
  std::string m_Password;
  bool m_EnteredInvalidPassword = false;
  int m_PasswordAttemptsCount = 0;
};

// Has a link to a new password sent. It asks for nothing.
class AccountForgotPasswordCoordinator : public AccountFlow {
 public:
  engine::Action BackAction;
  std::string PrefilledEmailAddress;
  engine::Routine RunImpl() override;

 private:
  void Retry() { RunStep(Reset()); }
  engine::Routine Reset();
};

}  // namespace MirelStore
