#pragma once
// The screens of the parents' account. All of them show what their flow tells them, and do what it wants.
#include <string>
#include <vector>

#include "framework/parents/account/OneTimePasscodeResponseJson.h"
#include "framework/parents/screens/views/ActivityIndicatorView.h"
#include "framework/parents/screens/views/NoticeViews.h"

namespace engine {
class Selectable;
class Toggle;
}  // namespace engine

namespace MirelStore {

class AbstractFormInput;
class FormOneTimePasscodeInput;

// --- Forms

// Rows to fill in, and buttons. A button without an action isn't there.
class AbstractAccountFormView : public AnimatedView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  void OnDestroy() override;
  void InitializeDummyValues() override;

  engine::Action CloseAction, ContinueAction, AboutBundlesAccountsAction;
  std::string PrefilledEmail, PrefilledPassword;
  std::string EmailAddress() const;
  std::string Password() const;
  void ShowWhatIsWrong();  // in the first row that isn't right
  void ShowWrongPassword();
  // While the form stands above a keyboard, the screen's edge would cut them off.
  void SetCornerButtonsActiveState(bool isActive);

 protected:
  void Bind(const engine::Ref<engine::Button>& button, const engine::Action& action);
  virtual void OnContinue();
  engine::Ref<AbstractFormInput> m_EmailInput, m_PasswordInput;

 private:
  engine::Ref<engine::Button> m_BackButton, m_CloseButton, m_ContinueButton, m_InfoButton;
  std::vector<engine::Ref<engine::SceneObject>> hiddenCorners_;
  bool m_IsSample = false;  // with all its buttons, for pictures of it
};

// A new account.
class AccountCreationView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action SignInAction, PrivacyPolicyAction, TermsOfUseAction;
  bool IsPolicyAndTermsChecked() const;
  void SetIsPolicyAndTermsChecked(bool is);

 private:
  engine::Ref<engine::Toggle> m_PolicyAndTermsToggle;
  engine::Ref<engine::Button> m_SignInButton, m_PrivacyButton, m_TermsButton;
};

// Who signs in.
class AccountSignInEmailView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action CreateAccountAction;

 private:
  engine::Ref<engine::Button> m_CreateAccountButton;
};

class AccountSignInPasswordView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action ResetPasswordAction, UseOneTimePasscodeAction;

 private:
  engine::Ref<engine::Button> m_ResetPasswordButton, m_UseOneTimePasscodeButton;
};

// Both on one screen. No flow opens it.
class AccountSignInView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action ForgotPasswordAction, CreateAccountAction, AboutMirelPipAccountsAction;

 private:
  engine::Ref<engine::Text> m_TitleText, m_BodyText, m_CreateAccountText, m_SignInText, m_ForgotPasswordText;
  engine::Ref<engine::Button> m_CreateAccountButton, m_ForgotPasswordButton, m_MirelPipAccountButton;
};

// Has a link for a new password mailed. No flow opens it: sign-in knows the address already.
class AccountForgotPasswordView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action ResetPasswordAction;

 private:
  engine::Ref<engine::Text> m_TitleText, m_BodyText, m_ResetPasswordButtonText;
  engine::Ref<engine::Button> m_ResetPasswordButton;
};

// Its sentence says for how many minutes the code that came by e-mail still holds.
class AccountSignInOneTimePasscodeView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void InitializeDummyValues() override;
  void OnWillAppear(bool animated) override;
  void Repaint() override;
  void OnFrame() override { UpdateBodyText(); }
  engine::Action UsePasswordAction, OneTimePasscodeLocalExpiryAction;
  OneTimePasscodeResponseJson Response;
  std::string Passcode() const;

 private:
  void UpdateBodyText();
  engine::Ref<engine::Text> m_BodyText;
  engine::Ref<FormOneTimePasscodeInput> m_PasscodeInput;
  engine::Ref<engine::Button> m_UsePasswordButton;
  bool m_IsCountingDown = false;
  int64_t m_MinutesShown = -1;
};
// One that was sent before still holds.
class AccountSignInFromPreviousOneTimePasscodeView : public AccountSignInOneTimePasscodeView {};

// Both boxes must be ticked.
class AccountDataCollectionView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool HasAgreed() const;

 private:
  std::vector<engine::Ref<engine::Toggle>> m_Toggles;
};

class AccountRequestDeletionView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::string Name() const;
  std::string Notes() const;

 private:
  engine::Ref<AbstractFormInput> m_NameInput, m_NotesInput;
};

class AccountMigrationUpdateEmailView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action UseDifferentAccountAction;

 private:
  engine::Ref<engine::Button> m_UseDifferentAccountButton;
};

class AccountMigrationSetPasswordView : public AbstractAccountFormView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action PrivacyPolicyAction, TermsOfUseAction;

 private:
  engine::Ref<engine::Button> m_PrivacyButton, m_TermsButton;
};

// --- Notices

// Its sentence names an e-mail address.
class AddressActionView : public ActionView {
 public:
  void InitializeDummyValues() override;
  std::string AccountEmail;

 protected:
  void ApplyLocalization() override;
};

class AccountAlreadyExistsView : public AddressActionView {};
class AccountCheckEmailView : public AddressActionView {};
class AccountSingleSignOnConfirmationView : public AddressActionView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action AboutBundlesAccountsAction;

 private:
  engine::Ref<engine::Button> m_InfoButton;
};

class AccountAboutBundleAccountsView : public ActionView {};
class AccountTroubleConnectingFullscreenErrorView : public ActionView {};
class AccountRequestDeletionCompleteView : public ActionView {};
class AccountMigrationCompletedView : public ActionView {};
class AccountSignOutConfirmView : public ActionView {
 protected:
  std::string GetBodyText() const override;
  std::string GetPrimaryButtonText() const override;
};
class AccountCreatePitchView : public ActionView {
 protected:
  std::string GetTitleText() const override;
  std::string GetBodyText() const override;
  std::string GetPrimaryButtonText() const override;
};
class AccountCreatePitchForcedView : public AccountCreatePitchView {};  // can't be closed

class ActivityIndicatorSigningOutView : public ActivityIndicatorView {
 protected:
  const char* TitleKey() const override { return "ActivityIndicator.SigningOut.Title.Text"; }
  const char* TitleDefault() const override { return "Signing Out"; }
};

// --- What is wrong with a form; they stand above it

class ErrorAccountMissingEmailView : public ActionView {};
class ErrorAccountInvalidEmailView : public ActionView {};
class ErrorAccountCreationMissingPasswordView : public ActionView {};
class ErrorAccountCreationInvalidPasswordView : public CountingActionView {
 public:
  int MinimumPasswordLength = 8;

 protected:
  int Count() const override { return MinimumPasswordLength; }
};
class ErrorAccountCreationConfirmPolicyAndTermsView : public ActionView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  engine::Action PrivacyAction, TermsAction;

 private:
  engine::Ref<engine::Button> m_PrivacyButton, m_TermsButton;
};
class ErrorAccountDataCollectionView : public ActionView {
 protected:
  std::string GetBodyText() const override;
};
class ErrorAccountSignInMissingPasswordView : public ActionView {};
class ErrorAccountSignInInvalidPasswordView : public ActionView {};
class ErrorAccountSignInMissingOneTimePasscodeView : public CountingActionView {
 public:
  int Digits = 6;

 protected:
  int Count() const override { return Digits; }
};
class ErrorAccountSignInInvalidOneTimePasscodeView : public ActionView {};
class ErrorAccountSignInExpiredOneTimePasscodeView : public ActionView {};
class ErrorPasscodeTooManyAttemptsView : public ActionView {};
class ErrorAccountSystemDownView : public ActionView {};
class ErrorContactUsView : public ActionView {};
class ErrorContactUsMissingDescriptionView : public ActionView {
 protected:
  std::string GetBodyText() const override;
};
class ErrorContactUsMissingQuestionView : public ActionView {
 protected:
  std::string GetBodyText() const override;
};

// What the service answers to a request that it refuses, for pictures of it. Each page asks something else.
class WebErrorView : public ActionView {
 public:
  int NumberOfPages() const override { return 3; }
  engine::Routine ShowPage(int pageIndex) override;
  std::string ErrorMessageText;

 protected:
  std::string GetBodyText() const override { return ErrorMessageText; }
};

}  // namespace MirelStore
