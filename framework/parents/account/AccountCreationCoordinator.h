#pragma once
// A new account: an address, a password and an agreement. Whatever goes wrong leads back to the form, with
// what was typed.
#include "framework/parents/account/AccountFlow.h"

namespace MirelStore {

class AccountCreationCoordinator : public AccountFlow {
 public:
  bool SkipSingleSignOn = false;
  engine::Action BackAction, CloseAction;
  engine::Delegate<void(const std::string&)> SignInAction;  // with the address; else the flow does it itself
  engine::Action CompleteAction, SkipAction;
  std::string EmailAddress, Password;
  bool IsPolicyAndTermsChecked = false;
  engine::Routine RunImpl() override;

 protected:
  virtual void OnSuccess() { CompleteAction(); }
  // The form to which everything leads back; a flow with one for the address has two.
  virtual void RunForm(engine::Action onLoaded);
  virtual void RunEmailForm(engine::Action onLoaded) { RunForm(std::move(onLoaded)); }
  virtual void RunSignIn();
  virtual void SkipCreation();
  void RunAccountCreationOperation() { RunStep(Create()); }
  void OnEmailAddressMissingError() { OpenErrorAsOverlay<ErrorAccountMissingEmailView>(); }
  void OnPolicyAndTermsOfUseError();
  static bool IsLongEnough(const std::string& password);
  void OnEmailAddressNotValidError() { OpenErrorAsOverlay<ErrorAccountInvalidEmailView>(); }
  // Behind the gate; then, or when parents don't pass it, it goes on with `back`.
  void OpenPolicy(engine::Action back);
  void OpenTerms(engine::Action back);
  void RunAccountCreationForm() { RunForm({}); }

 private:
  void RunAccountCreation();
  void Wire(AccountCreationView& view);
  void Collect(const AccountCreationView& view);
  void OpenPage(const char* event, const std::string& url, engine::Action back);
  engine::Routine Create();
  bool IsInputValid();
  void ReadRefusal(const IAccountCreationOperation& operation);
  void OnInvalidPasswordError();
  void OnAccountAlreadyExistError();
  void TroubleConnecting();
  bool m_EnteredInvalidPassword = false;
  int m_TroubleConnectingErrorsCount = 0;
};

// Goes on with a creation that was begun some other time.
class AccountCompleteCreationCoordinator : public AccountFlow {
 public:
  engine::Action ImpressionAction, BackAction, ExitAction, SkipAction, CompleteAction;
  engine::Routine RunImpl() override;
};

class AccountAlreadyExistsCoordinator : public AccountFlow {
 public:
  engine::Action BackAction, SignInAction;
  std::string EmailAddress;
  engine::Routine RunImpl() override;
};

// Where the law asks for it: parents agree that data is collected.
class AccountDataCollectionCoordinator : public AccountFlow {
 public:
  engine::Action BackAction, CompleteAction;
  engine::Routine RunImpl() override;

 private:
  void Submit(bool hasAgreed);
};

}  // namespace MirelStore
