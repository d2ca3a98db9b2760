#pragma once
// The parents' account: who is signed in, what the flows remember of it, and everything that can be asked of
// the account service.
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "framework/parents/account/server/AccountOperations.h"

namespace MirelStore {

class IAccountModel {
 public:
  using Config = AccountOperation::Config;
  template <class T>
  using Operation = std::shared_ptr<T>;

  explicit IAccountModel(Config webServerConfig) : m_WebServerConfig(std::move(webServerConfig)) {}
  virtual ~IAccountModel() = default;
  virtual void Init() {}

  bool IsUserSignedIn() const { return !m_WebServerConfig->AccessToken().empty(); }
  std::string AccountId() const;  // empty: nobody is signed in
  const Config& WebServerConfig() const { return m_WebServerConfig; }

  // --- Remembered from start to start
  bool ShouldDisplayGetStarted() const;  // the next start greets parents as the first one did
  static void SetShouldDisplayGetStarted(bool should);
  virtual bool IsAccountCreationInProgress() const;  // begun, and neither finished nor given up
  virtual void SetIsAccountCreationInProgress(bool is);
  bool IsAccountCreationForced() const;  // the makers demand an account
  void SetIsAccountCreationForced(bool is);
  virtual int AccountCreationSkippedCount() const;
  virtual void SetAccountCreationSkippedCount(int count);
  virtual std::string UserEmailAddress() const;  // as last known; empty: unknown
  virtual void SetUserEmailAddress(const std::string& address);

  // --- Only in this run
  bool IsSignInWithOneTimePasscodeRetryDisabled = false;
  OneTimePasscodeResponseJson CachedOneTimePasscodeResponseJson;  // for screens that are opened again

  // Brings the account's data up to date. Both are told in any case.
  engine::Event<> OnAccountDataUpdated;
  void FetchData(engine::Action onComplete = {});
  engine::Routine FetchDataAsync(engine::Action onComplete);

  // --- What can be asked. Each begins at once; wait for it.
  virtual Operation<IAccountCreationOperation> AccountCreation(const std::string& email,
                                                               const std::string& password) = 0;
  virtual Operation<IAccountSingleSignOnOperation> AccountSingleSignOn(const std::string& sharedToken,
                                                                       float timeLimit) = 0;
  virtual Operation<IAccountGetOneTimePasscodeOperation> AccountGetOneTimePasscode(
      const std::string& email) = 0;
  virtual Operation<AccountOperation> AccountResetPassword(const std::string& email) = 0;
  virtual Operation<AccountOperation> AccountContactUs(const std::string& senderEmail,
                                                       const std::string& issueType, const std::string& name,
                                                       const std::string& notes) = 0;
  virtual Operation<IAccountSignInOperation> AccountSignIn(const std::string& email,
                                                           const std::string& passwordOrPasscode,
                                                           AccountSignInOperationAuthType authType) = 0;
  virtual Operation<AccountOperation> AccountSignOut() = 0;
  // Without a configuration: the model's own.
  virtual Operation<IAccountFetchInfoOperation> AccountFetchInfo(Config config = {},
                                                                 float timeLimit = -1) = 0;
  virtual Operation<AccountChangeOperation> AccountChangePassword() = 0;
  virtual Operation<AccountChangeOperation> AccountChangeEmail() = 0;

  // --- Another of the makers' apps on this device knows an account.
  bool HasSharedToken(const std::string& productLine = {}) const {
    return !GetSharedToken(productLine).empty();
  }
  virtual std::string GetSharedToken(const std::string& productLine = {}) const = 0;
  virtual void AccountReplaceTokens(const std::string& accessToken, const std::string& refreshToken) = 0;

 private:
  Config m_WebServerConfig;
  Operation<IAccountFetchInfoOperation> m_AccountFetchInfoOperation;
  std::string m_FetchedAccountId;  // whose profile that is
};

class AccountModel : public IAccountModel {
 public:
  AccountModel();
  Operation<IAccountCreationOperation> AccountCreation(const std::string& email,
                                                       const std::string& password) override;
  Operation<IAccountSingleSignOnOperation> AccountSingleSignOn(const std::string& sharedToken,
                                                               float timeLimit) override;
  Operation<IAccountGetOneTimePasscodeOperation> AccountGetOneTimePasscode(const std::string& email) override;
  Operation<AccountOperation> AccountResetPassword(const std::string& email) override;
  Operation<AccountOperation> AccountContactUs(const std::string& senderEmail, const std::string& issueType,
                                               const std::string& name, const std::string& notes) override;
  Operation<IAccountSignInOperation> AccountSignIn(const std::string& email,
                                                   const std::string& passwordOrPasscode,
                                                   AccountSignInOperationAuthType authType) override;
  Operation<AccountOperation> AccountSignOut() override;
  Operation<IAccountFetchInfoOperation> AccountFetchInfo(Config config, float timeLimit) override;
  Operation<AccountChangeOperation> AccountChangePassword() override;
  Operation<AccountChangeOperation> AccountChangeEmail() override;
  std::string GetSharedToken(const std::string& productLine) const override;
  void AccountReplaceTokens(const std::string& accessToken, const std::string& refreshToken) override;
};

}  // namespace MirelStore
