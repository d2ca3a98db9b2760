/*
 * Holds what the app knows of the parents' account and starts the requests to the account service.
 * The tokens live in the web server configuration, the remembered values in the preferences, and
 * the last profile operation in memory. Being signed in means nothing more than having an access
 * token, so whoever changes the tokens changes who is signed in. FetchData ties these together: it
 * asks for the profile of the current token's account and remembers its address.
 */
#include "framework/parents/account/AccountModel.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "framework/parents/account/server/SharedKeychainUtil.h"
#include "framework/parents/account/server/WebToken.h"
#include "framework/parents/flows/services/CoroutineRunner.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/settings/PlayerPrefsUtil.h"

using namespace engine;

namespace MirelStore {

// Read from the access token on every call and not stored, so it can't disagree with the token.
std::string IAccountModel::AccountId() const {
  return JsonWebTokenUtil::GetAccountId(m_WebServerConfig->AccessToken());
}

// --- Remembered

static std::string Key(const char* name) {
  // The names passed in are part of what is stored on the device. Renaming one makes the app
  // forget the value saved by earlier starts.
  return PlayerPrefsUtil::AppendPlayerPrefsPrefix(std::string("{0}.Store.IAccountModel.") + name);
}
// Flags are kept as numbers: true is written as 1, false as 0, and anything but 0 reads as true.
static bool Flag(const char* name) { return Preferences::GetInt(Key(name)) != 0; }

bool IAccountModel::ShouldDisplayGetStarted() const { return Flag("ShouldDisplayGetStarted"); }
void IAccountModel::SetShouldDisplayGetStarted(bool should) {
  Preferences::SetInt(Key("ShouldDisplayGetStarted"), should);
}
bool IAccountModel::IsAccountCreationInProgress() const { return Flag("IsAccountCreationInProgress"); }
void IAccountModel::SetIsAccountCreationInProgress(bool is) {
  Preferences::SetInt(Key("IsAccountCreationInProgress"), is);
}
bool IAccountModel::IsAccountCreationForced() const { return Flag("IsAccountCreationForced"); }
void IAccountModel::SetIsAccountCreationForced(bool is) {
  Preferences::SetInt(Key("IsAccountCreationForced"), is);
}
int IAccountModel::AccountCreationSkippedCount() const {
  return Preferences::GetInt(Key("AccountCreationSkippedCount"));
}
// Stores the number as given. To count one more skip, the caller reads the old number and adds to
// it.
void IAccountModel::SetAccountCreationSkippedCount(int count) {
  Preferences::SetInt(Key("AccountCreationSkippedCount"), count);
}
std::string IAccountModel::UserEmailAddress() const { return Preferences::GetString(Key("EmailAddress")); }
void IAccountModel::SetUserEmailAddress(const std::string& address) {
  // An unknown address leaves no entry behind instead of an empty one.
  if (address.empty())
    Preferences::Delete(Key("EmailAddress"));
  else
    Preferences::SetString(Key("EmailAddress"), address);
}

// --- The profile

void IAccountModel::FetchData(Action onComplete) {
  // For callers that aren't coroutines themselves; those that are can await FetchDataAsync.
  if (engine::Ref<CoroutineRunner> runner = CoroutineRunner::Instance())
    runner->StartRoutine(FetchDataAsync(std::move(onComplete)));
}

Routine IAccountModel::FetchDataAsync(Action onComplete) {
  if (IsUserSignedIn()) {
    Log::Info("[AbstractAccountModel] Fetching Profile...", StoreContext::Store());
    // Kept from before the wait, to be compared with whoever is signed in after it.
    std::string account = AccountId();
    // A second call for the same account awaits the operation of the first, unless its data has
    // expired. If account A was fetched and B is signed in now, the ids differ and a new request
    // begins.
    if (!m_AccountFetchInfoOperation || m_FetchedAccountId != account ||
        m_AccountFetchInfoOperation->HasExpiredData())
      m_AccountFetchInfoOperation = AccountFetchInfo(m_WebServerConfig, -1);
    m_FetchedAccountId = account;
    // A copy of the pointer, because another call may replace the member during the wait. The
    // state and address read below then still belong to the operation that was awaited.
    Operation<IAccountFetchInfoOperation> profile = m_AccountFetchInfoOperation;
    co_await profile;
    Log::Info(Format("[AbstractAccountModel] Fetch Profile ended with state = {0}", NameOf(profile->State())),
              StoreContext::Store());
    bool isTheirs = IsUserSignedIn() && AccountId() == account;  // somebody else may have signed in meanwhile
    // If A's profile arrives after B has signed in, `account` is A and AccountId() is B, so A's
    // address isn't stored as B's. A failed request or an empty address must not get through
    // either: SetUserEmailAddress would delete the last known address when given an empty one.
    if (isTheirs && profile->State() == OperationState::Complete && !profile->EmailAddress().empty())
      SetUserEmailAddress(profile->EmailAddress());
  }
  // Outside the condition, so that listeners also hear of it when nobody is signed in or the
  // request failed. The event comes before onComplete, and by then the address has been stored.
  OnAccountDataUpdated();
  onComplete();
}

// --- With the account service

static AccountOperation::Config MakeConfig() {
  auto config = std::make_shared<AccountWebServerConfig>();
  config->ShareToken();
  return config;
}
// The base class needs its configuration before anything of this class exists, so a free function
// builds it. The token is shared there before the first operation can start.
AccountModel::AccountModel() : IAccountModel(MakeConfig()) {}

// Like the requests below, this passes on a shared pointer to the model's one configuration, not
// tokens of its own. The operation comes back already started.
IAccountModel::Operation<IAccountCreationOperation> AccountModel::AccountCreation(
    const std::string& email, const std::string& password) {
  return StartOperation<AccountCreationOperation>(email, password, WebServerConfig());
}
IAccountModel::Operation<IAccountSingleSignOnOperation> AccountModel::AccountSingleSignOn(
    const std::string& sharedToken, float timeLimit) {
  return StartOperation<AccountSingleSignOnOperation>(sharedToken, WebServerConfig(), timeLimit);
}
IAccountModel::Operation<IAccountGetOneTimePasscodeOperation> AccountModel::AccountGetOneTimePasscode(
    const std::string& email) {
  return StartOperation<AccountGetOneTimePasscodeOperation>(email, WebServerConfig());
}
IAccountModel::Operation<AccountOperation> AccountModel::AccountResetPassword(const std::string& email) {
  return StartOperation<AccountResetPasswordOperation>(email, WebServerConfig());
}
IAccountModel::Operation<AccountOperation> AccountModel::AccountContactUs(const std::string& senderEmail,
                                                                          const std::string& issueType,
                                                                          const std::string& name,
                                                                          const std::string& notes) {
  return StartOperation<AccountContactUsOperation>(senderEmail, issueType, name, notes, WebServerConfig());
}
// One parameter carries either the password or the passcode. The text alone doesn't show which it
// is, so authType has to match it.
IAccountModel::Operation<IAccountSignInOperation> AccountModel::AccountSignIn(
    const std::string& email, const std::string& passwordOrPasscode,
    AccountSignInOperationAuthType authType) {
  return StartOperation<AccountSignInOperation>(email, passwordOrPasscode, authType, WebServerConfig());
}
IAccountModel::Operation<AccountOperation> AccountModel::AccountSignOut() {
  return StartOperation<AccountSignOutOperation>(WebServerConfig());
}
IAccountModel::Operation<IAccountFetchInfoOperation> AccountModel::AccountFetchInfo(Config config,
                                                                                    float timeLimit) {
  // With a configuration of its own, a caller can ask for the profile behind other tokens while
  // the model's stay as they are.
  return StartOperation<AccountFetchInfoOperation>(config ? config : WebServerConfig(), timeLimit);
}
IAccountModel::Operation<AccountChangeOperation> AccountModel::AccountChangePassword() {
  return StartOperation<AccountChangePasswordOperation>(WebServerConfig());
}
IAccountModel::Operation<AccountChangeOperation> AccountModel::AccountChangeEmail() {
  return StartOperation<AccountChangeEmailOperation>(WebServerConfig());
}

// Read from the keychain each time and not cached here, so HasSharedToken reads it anew as well.
std::string AccountModel::GetSharedToken(const std::string& productLine) const {
  return SharedKeychainUtil::ReadAccountToken(productLine);
}
// IsUserSignedIn and AccountId follow the access token at once. The fetched profile needn't be
// dropped here: FetchDataAsync compares account ids, so new tokens for the same account may keep
// it and those of another lead to a new request. Until that has ended, the remembered address
// stays what it was.
void AccountModel::AccountReplaceTokens(const std::string& accessToken, const std::string& refreshToken) {
  WebServerConfig()->SetAccessToken(accessToken);
  WebServerConfig()->SetRefreshToken(refreshToken);
}

}  // namespace MirelStore
