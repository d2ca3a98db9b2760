/*
 * Connects the buttons, inputs and texts of the account screens to the actions and values that
 * flows put into the views' members. Fields names the parts of a view, and Repaint fills in text
 * and binds buttons; derived views call the base version first and then add their own parts.
 * Getters such as EmailAddress() read the inputs back when an action fires. A part that a layout
 * lacks is an empty Ref, which the helpers pass over. The passcode view also counts down to the
 * expiry of its code.
 */
#include "framework/parents/account/AccountViews.h"

#include "engine/core/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/parents/account/server/AccountOperations.h"
#include "framework/parents/forms/FormInputNavigation.h"
#include "framework/parents/forms/FormItem.h"
#include "framework/parents/forms/FormOneTimePasscodeInput.h"
#include "framework/parents/screens/texts/LocalizedTextComponent.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelLocalization::LocalizationUtil;
using MirelUtils::DateTimeUtil;

namespace MirelStore {

// A missing input reads like an empty one, so callers need not know which inputs a layout has.
static std::string TextOf(const Ref<AbstractFormInput>& input) { return input ? input->InputText() : ""; }

// Finds the key and default text that belong to a text through the component on the same object.
// Returns null if the text, its component or the definition is missing; callers then leave the
// text as it is.
static const MirelLocalization::LocalizedStringDefinition* DefinitionOf(const Ref<Text>& text) {
  Ref<LocalizedTextComponent> component = text ? text->Get<LocalizedTextComponent>() : nullptr;
  return component ? component->LocalizedStringDefinition().Get() : nullptr;
}

// --- Forms

void AbstractAccountFormView::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_BackButton", m_BackButton), f("m_CloseButton", m_CloseButton), f("m_ContinueButton", m_ContinueButton),
      f("m_InfoButton", m_InfoButton);
  f("m_EmailInput", m_EmailInput), f("m_PasswordInput", m_PasswordInput);
}

std::string AbstractAccountFormView::EmailAddress() const { return TextOf(m_EmailInput); }
std::string AbstractAccountFormView::Password() const { return TextOf(m_PasswordInput); }

// Gives a button its one handler and hides it when there is no action, which is how flows switch
// off a choice: they leave its action unset. Old handlers are cleared first, because Repaint can
// run more than once and a press would otherwise run the action several times. The handler holds a
// copy of the action, so an action changed later takes effect at the next Repaint.
void AbstractAccountFormView::Bind(const Ref<Button>& button, const Action& action) {
  if (!button) return;
  button->OnClick.Clear();
  button->Owner().SetActive(action || m_IsSample);
  if (action) button->OnClick.Add({this, [this, action] { InvokeIfNotBusy(action); }});
}
void AbstractAccountFormView::InitializeDummyValues() {
  AnimatedView::InitializeDummyValues();
  // Makes Bind show buttons without an action too, so that a sample view appears with all of them.
  m_IsSample = true;
}

// Moves the text into the input and empties the source, so a second Repaint does not overwrite
// what the parent typed since. While there is no field to take it, the text is kept.
static void Prefill(const Ref<AbstractFormInput>& input, std::string& text) {
  if (input && input->InputField() && !text.empty()) input->InputField()->SetText(std::exchange(text, {}));
}

void AbstractAccountFormView::Repaint() {
  AnimatedView::Repaint();
  for (const Ref<AbstractFormItem>& item : Owner().GetAllBelow<AbstractFormItem>()) item->Repaint();
  // Hides the corner buttons while the form is shifted up and shows them again when it comes down.
  if (Ref<FormInputNavigation> form = Get<FormInputNavigation>())
    form->ContentShiftAction = {this, [this](bool up) { SetCornerButtonsActiveState(!up); }};
  Prefill(m_EmailInput, PrefilledEmail);
  Prefill(m_PasswordInput, PrefilledPassword);
  Bind(m_BackButton, BackAction);
  Bind(m_CloseButton, CloseAction);
  Bind(m_InfoButton, AboutBundlesAccountsAction);
  // The handler goes through OnContinue, which marks wrong inputs first. Without a ContinueAction
  // an empty action is passed, since a wrapped one would keep the button visible.
  Bind(m_ContinueButton, ContinueAction ? Action(this, &AbstractAccountFormView::OnContinue) : Action());
}

// Remembers which buttons it hid and shows just those again. If Back is visible and Close is
// hidden for want of an action, only Back is recorded, so Close does not turn up afterwards. The
// list is emptied on showing, so a second call to show does nothing.
void AbstractAccountFormView::SetCornerButtonsActiveState(bool isActive) {
  if (isActive) {
    for (const Ref<SceneObject>& corner : std::exchange(hiddenCorners_, {}))
      if (corner) corner->SetActive(true);
    return;
  }
  for (const Ref<Button>& button : {m_BackButton, m_CloseButton, m_InfoButton}) {
    // Takes only buttons that sit directly below the view and are active. A second call to hide
    // therefore finds nothing new and adds no button twice.
    if (!button || button->Owner().Parent() != &Owner() || !button->Owner().ActiveSelf()) continue;
    hiddenCorners_.push_back(Ref<SceneObject>(&button->Owner()));
    button->Owner().SetActive(false);
  }
}

void AbstractAccountFormView::OnContinue() {
  // This only marks the input. ContinueAction runs even when something is wrong, so the flow has
  // to check the values itself and choose the notice, as AccountSignInCoordinator::SignIn does.
  ShowWhatIsWrong();
  ContinueAction();
}

void AbstractAccountFormView::ShowWhatIsWrong() {
  // Stops at the first invalid input: if both are wrong, the email field is marked and the
  // password has to wait.
  for (const Ref<AbstractFormInput>& input : {m_EmailInput, m_PasswordInput})
    if (input && !input->IsInputValid()) return input->ForceValidationHighlightState();
}

void AbstractAccountFormView::ShowWrongPassword() {
  if (m_PasswordInput && !m_PasswordInput->IsInputValid()) m_PasswordInput->ForceValidationHighlightState();
}

void AbstractAccountFormView::OnDestroy() {
  AnimatedView::OnDestroy();
  // The actions hold whatever their lambdas captured, such as a coordinator; emptying them lets go
  // of it.
  CloseAction = ContinueAction = AboutBundlesAccountsAction = {};
}

void AccountCreationView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_PolicyAndTermsToggle", m_PolicyAndTermsToggle), f("m_SignInButton", m_SignInButton);
  f("m_PrivacyButton", m_PrivacyButton), f("m_TermsButton", m_TermsButton);
}
void AccountCreationView::Repaint() {
  AbstractAccountFormView::Repaint();
  Bind(m_SignInButton, SignInAction);
  Bind(m_PrivacyButton, PrivacyPolicyAction);
  Bind(m_TermsButton, TermsOfUseAction);
}
bool AccountCreationView::IsPolicyAndTermsChecked() const {
  // Without a toggle the answer is no, so a layout that lacks it cannot pass for consent.
  return m_PolicyAndTermsToggle && m_PolicyAndTermsToggle->IsOn();
}
void AccountCreationView::SetIsPolicyAndTermsChecked(bool is) {
  if (m_PolicyAndTermsToggle) m_PolicyAndTermsToggle->SetIsOn(is);
}

void AccountSignInEmailView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_CreateAccountButton", m_CreateAccountButton);
}
void AccountSignInEmailView::Repaint() {
  AbstractAccountFormView::Repaint();
  Bind(m_CreateAccountButton, CreateAccountAction);
}

void AccountSignInPasswordView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_ResetPasswordButton", m_ResetPasswordButton),
      f("m_UseOneTimePasscodeButton", m_UseOneTimePasscodeButton);
}
void AccountSignInPasswordView::Repaint() {
  AbstractAccountFormView::Repaint();
  Bind(m_ResetPasswordButton, ResetPasswordAction);
  Bind(m_UseOneTimePasscodeButton, UseOneTimePasscodeAction);
}

void AccountSignInView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_TitleText", m_TitleText), f("m_BodyText", m_BodyText), f("m_CreateAccountText", m_CreateAccountText);
  f("m_SignInText", m_SignInText), f("m_ForgotPasswordText", m_ForgotPasswordText);
  f("m_CreateAccountButton", m_CreateAccountButton), f("m_ForgotPasswordButton", m_ForgotPasswordButton);
  f("m_MirelPipAccountButton", m_MirelPipAccountButton);
}
// Looks the words up at each call, so a Repaint brings the texts up to date. Texts the layout does
// not have are skipped.
static void Write(const Ref<Text>& where, const char* key, const char* text) {
  if (where) where->SetText(LocalizationUtil::GetString(key, text));
}
void AccountSignInView::Repaint() {
  AbstractAccountFormView::Repaint();
  Write(m_TitleText, "AccountSignInView.Title.Text", "Hello again!");
  Write(m_BodyText, "AccountSignInView.Body.Text", "Need an account?");
  Write(m_CreateAccountText, "AccountSignInView.CreateAccount.Text", "Get Started?");
  Write(m_SignInText, "AccountSignInView.SignInButton.Text", "Sign in");
  Write(m_ForgotPasswordText, "AccountSignInView.ForgotPasswordButton.Text", "Forgot password?");
  Bind(m_CreateAccountButton, CreateAccountAction);
  Bind(m_ForgotPasswordButton, ForgotPasswordAction);
  Bind(m_MirelPipAccountButton, AboutMirelPipAccountsAction);
}

void AccountForgotPasswordView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_TitleText", m_TitleText), f("m_BodyText", m_BodyText);
  f("m_ResetPasswordButton", m_ResetPasswordButton);
  f("m_ResetPasswordButtonText", m_ResetPasswordButtonText);
}
void AccountForgotPasswordView::Repaint() {
  AbstractAccountFormView::Repaint();
  Write(m_TitleText, "AccountForgotPasswordView.Title.Text", "Forgot your password?");
  Write(m_BodyText, "AccountForgotPasswordView.Body.Text", "Don't worry! It's easy to get a new one.");
  Write(m_ResetPasswordButtonText, "AccountForgotPasswordView.ForgotPasswordButton.Text", "Reset password");
  Bind(m_ResetPasswordButton, ResetPasswordAction);
}

// --- The code that came by e-mail

void AccountSignInOneTimePasscodeView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_BodyText", m_BodyText), f("m_PasscodeInput", m_PasscodeInput),
      f("m_UsePasswordButton", m_UsePasswordButton);
}
std::string AccountSignInOneTimePasscodeView::Passcode() const {
  return m_PasscodeInput ? m_PasscodeInput->Password() : "";
}
void AccountSignInOneTimePasscodeView::InitializeDummyValues() {
  AbstractAccountFormView::InitializeDummyValues();
  // Time is counted in milliseconds here: 15 * 60 * 1000 gives 900,000, so the sample code expires
  // a quarter of an hour from now. It is written as a string because the response holds its date
  // in that form.
  constexpr int kMinutes = 15;
  Response.format.number = true;
  Response.format.length = 6;
  Response.date_expiration = DateTimeUtil::ToIso8601String(DateTimeUtil::UtcNow() + kMinutes * 60 * 1000);
  if (m_PasscodeInput) m_PasscodeInput->Initialize(Response);
}
void AccountSignInOneTimePasscodeView::OnWillAppear(bool animated) {
  // The input takes its format from Response, so the flow must have set that before the view
  // appears. It is prepared before the base class goes on with the appearance.
  if (m_PasscodeInput) m_PasscodeInput->Initialize(Response);
  AbstractAccountFormView::OnWillAppear(animated);
}
void AccountSignInOneTimePasscodeView::Repaint() {
  AbstractAccountFormView::Repaint();
  Bind(m_UsePasswordButton, UsePasswordAction);
  // No real count of minutes is shown as -1, so the next update writes the text even if the number
  // is the same as before the Repaint.
  m_MinutesShown = -1;
  m_IsCountingDown = true;
  UpdateBodyText();
}

// Keeps the remaining minutes in the text and reports the expiry once. It does nothing after the
// countdown has ended, or if there is no body text.
void AccountSignInOneTimePasscodeView::UpdateBodyText() {
  constexpr double kMinute = 60 * 1000;
  if (!m_IsCountingDown || !m_BodyText) return;
  auto remaining = static_cast<double>(Response.ExpirationDateTime() - DateTimeUtil::UtcNow());
  // Rounds up, so a started minute counts in full: 90,000 ms left is 1.5 and shows 2, and 1 ms
  // left still shows 1. Zero appears when the time is up.
  auto minutes = static_cast<int64_t>(std::ceil(remaining / kMinute));
  const auto* words = DefinitionOf(m_BodyText);
  // The exchange comes first in the condition, so the new number is remembered in any case. The
  // text is rewritten only when the number changes, and not for negative ones, which appear when
  // the expiry is a minute or more in the past.
  if (std::exchange(m_MinutesShown, minutes) != minutes && minutes >= 0 && words)
    m_BodyText->SetText(LocalizationUtil::GetPluralStringFormat(words->Key(), words->DefaultValue(),
                                                                static_cast<int>(minutes), {minutes}));
  if (remaining > 0) return;
  // Cleared before the action is called, so that neither a later update nor one set off by the
  // action itself reports the expiry again.
  m_IsCountingDown = false;
  OneTimePasscodeLocalExpiryAction();
}

// --- Others

void AccountDataCollectionView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_Toggles", m_Toggles);
}
bool AccountDataCollectionView::HasAgreed() const {
  auto isOn = [](const Ref<Toggle>& toggle) { return toggle && toggle->IsOn(); };
  // Both toggles must be there and on. The size is tested as well because all_of is true for an
  // empty list, which would otherwise count as agreement.
  return m_Toggles.size() == 2 && std::all_of(m_Toggles.begin(), m_Toggles.end(), isOn);
}

void AccountRequestDeletionView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_NameInput", m_NameInput), f("m_NotesInput", m_NotesInput);
}
std::string AccountRequestDeletionView::Name() const { return TextOf(m_NameInput); }
std::string AccountRequestDeletionView::Notes() const { return TextOf(m_NotesInput); }

void AccountMigrationUpdateEmailView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_UseDifferentAccountButton", m_UseDifferentAccountButton);
}
void AccountMigrationUpdateEmailView::Repaint() {
  AbstractAccountFormView::Repaint();
  Bind(m_UseDifferentAccountButton, UseDifferentAccountAction);
}

void AccountMigrationSetPasswordView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_PrivacyButton", m_PrivacyButton), f("m_TermsButton", m_TermsButton);
}
void AccountMigrationSetPasswordView::Repaint() {
  AbstractAccountFormView::Repaint();
  Bind(m_PrivacyButton, PrivacyPolicyAction);
  Bind(m_TermsButton, TermsOfUseAction);
}

// --- Notices

void AddressActionView::InitializeDummyValues() {
  ActionView::InitializeDummyValues();
  AccountEmail = "parent@example.com";
}
// Puts the address into the body text. The base class goes first, so that the text with the
// address is the one that remains. AccountEmail has to be set by then, or the sentence is formed
// with an empty address.
void AddressActionView::ApplyLocalization() {
  ActionView::ApplyLocalization();
  if (const auto* words = DefinitionOf(Base().BodyText))
    SetBodyText(LocalizationUtil::GetStringFormat(words->Key(), words->DefaultValue(), {AccountEmail}));
}

void AccountSingleSignOnConfirmationView::Fields(FieldVisitor& f) {
  AddressActionView::Fields(f);
  f("m_InfoButton", m_InfoButton);
}
void AccountSingleSignOnConfirmationView::Repaint() {
  AddressActionView::Repaint();
  if (!m_InfoButton) return;
  m_InfoButton->Owner().SetActive(static_cast<bool>(AboutBundlesAccountsAction));
  // Unlike the Bind of the forms, the handler reads the action at the moment of the press and not
  // at the Repaint. Whether the button is visible, though, is settled here.
  Bind(m_InfoButton, {this, [this] { InvokeIfNotBusy(AboutBundlesAccountsAction); }});
}

void ErrorAccountCreationConfirmPolicyAndTermsView::Fields(FieldVisitor& f) {
  ActionView::Fields(f);
  f("m_PrivacyButton", m_PrivacyButton), f("m_TermsButton", m_TermsButton);
}
void ErrorAccountCreationConfirmPolicyAndTermsView::Repaint() {
  ActionView::Repaint();
  // Both handlers read their action when pressed, so a flow may still set it after this Repaint.
  Bind(m_PrivacyButton, {this, [this] { InvokeIfNotBusy(PrivacyAction); }});
  Bind(m_TermsButton, {this, [this] { InvokeIfNotBusy(TermsAction); }});
}

std::string AccountSignOutConfirmView::GetBodyText() const {
  return LocalizationUtil::GetString("AccountSignOutConfirmView.Body.Text",
                                     "Are you <b>sure</b> you have to go?");
}
std::string AccountSignOutConfirmView::GetPrimaryButtonText() const {
  return LocalizationUtil::GetString("AccountSignOutConfirmView.PrimaryButton.Text", "Sign out now");
}
std::string AccountCreatePitchView::GetTitleText() const {
  return LocalizationUtil::GetString("AccountCreatePitchView.Title.Text", "We've made a few upgrades");
}
std::string AccountCreatePitchView::GetBodyText() const {
  return LocalizationUtil::GetString("AccountCreatePitchView.Body.Text",
                                     "Please update your account details to unlock new features.");
}
std::string AccountCreatePitchView::GetPrimaryButtonText() const {
  return LocalizationUtil::GetString("AccountCreatePitchView.PrimaryButton.Text", "Update now");
}
std::string ErrorAccountDataCollectionView::GetBodyText() const {
  return LocalizationUtil::GetString("ErrorAccountDataCollectionView.Body.Text",
                                     "Please agree to our <b>data collection</b> terms to continue.");
}
std::string ErrorContactUsMissingDescriptionView::GetBodyText() const {
  return LocalizationUtil::GetString("ErrorContactUsMissingDescriptionView.Body.Text",
                                     "Please write a <b>short description</b> of the problem.");
}
std::string ErrorContactUsMissingQuestionView::GetBodyText() const {
  return LocalizationUtil::GetString("ErrorContactUsMissingQuestionView.Body.Text",
                                     "Please enter a <b>question</b> or <b>comment</b>.");
}

// --- What the service says

Routine WebErrorView::ShowPage(int pageIndex) {
  // The view can be destroyed while the request is under way. This reference is tested after the
  // wait, before a member is touched.
  const auto self = Ref<WebErrorView>(this);
  const StoreWebServicePrefs& service = StorePrefs::Instance()->GetWebServicePrefs(StoreEnvironment::Staging);
  auto config = std::make_shared<AccountWebServerConfig>(service.ServerUrl(), service.ClientId(),
                                                         StoreEnvironment::Staging);
  constexpr auto kPassword = AccountSignInOperationAuthType::Password;
  AccountOperation::Ref request;
  // Page 0 tries to create an account with a well-formed address and a password of one letter,
  // page 1 does so with an address that has no at sign, and page 2 tries to sign in. For other
  // pages no request is made, and the view is only repainted.
  if (pageIndex == 0) request = StartOperation<AccountCreationOperation>("parent@example.com", "a", config);
  if (pageIndex == 1) request = StartOperation<AccountCreationOperation>("test", "a", config);
  if (pageIndex == 2) request = StartOperation<AccountSignInOperation>("a", "a", kPassword, config);
  if (request) {
    co_await request;
    if (!self) co_return;
    // The state of the operation is not looked at: the result is shown as it came, whether the
    // request went through or was refused.
    ErrorMessageText = request->RequestResult();
  }
  Repaint();
}

}  // namespace MirelStore
