#pragma once
// An account that nobody keeps. Each request ends as the preset of its kind says.
#include "framework/parents/account/AccountModel.h"
#include "framework/parents/dev/mocks/MockAccountOperations.h"

namespace MirelStore {

class MockAccountModel : public IAccountModel {
 public:
  MockAccountModel() : IAccountModel(std::make_shared<MockAccountWebServerConfig>()) {}
  static std::span<const Preset<MockAccountModel>>
  Presets();                 // NoAccount, SignedIn, AccountCreationInProgress, KnownUser
  bool IsKnownUser = false;  // another of the makers' apps knows these parents

  bool IsAccountCreationInProgress() const override { return m_IsAccountCreationInProgress; }
  void SetIsAccountCreationInProgress(bool is) override { m_IsAccountCreationInProgress = is; }
  int AccountCreationSkippedCount() const override { return m_AccountCreationSkippedCount; }
  void SetAccountCreationSkippedCount(int count) override { m_AccountCreationSkippedCount = count; }
  std::string UserEmailAddress() const override { return m_UserEmailAddress; }
  void SetUserEmailAddress(const std::string& address) override { m_UserEmailAddress = address; }

  Operation<IAccountCreationOperation> AccountCreation(const std::string&, const std::string&) override {
    return MockDefaultValueUtil::Create<MockAccountCreationOperation>();
  }
  Operation<IAccountSingleSignOnOperation> AccountSingleSignOn(const std::string&, float) override {
    return MockDefaultValueUtil::Create<MockSingleSignOnOperation>();
  }
  Operation<IAccountGetOneTimePasscodeOperation> AccountGetOneTimePasscode(const std::string&) override {
    return MockDefaultValueUtil::Create<MockAccountGetOneTimePasscodeOperation>();
  }
  Operation<AccountOperation> AccountResetPassword(const std::string&) override {
    return MockDefaultValueUtil::Create<MockAccountResetPasswordOperation>();
  }
  Operation<AccountOperation> AccountContactUs(const std::string&, const std::string&, const std::string&,
                                               const std::string&) override {
    return MockDefaultValueUtil::Create<MockAccountContactUsOperation>();
  }
  Operation<IAccountSignInOperation> AccountSignIn(const std::string&, const std::string&,
                                                   AccountSignInOperationAuthType) override {
    return MockDefaultValueUtil::Create<MockAccountSignInOperation>();
  }
  Operation<AccountOperation> AccountSignOut() override {
    return MockDefaultValueUtil::Create<MockAccountSignOutOperation>();
  }
  Operation<IAccountFetchInfoOperation> AccountFetchInfo(Config, float) override {
    return MockDefaultValueUtil::Create<MockAccountFetchInfoOperation>();
  }
  Operation<AccountChangeOperation> AccountChangePassword() override {
    return MockDefaultValueUtil::Create<MockAccountChangePasswordOperation>();
  }
  Operation<AccountChangeOperation> AccountChangeEmail() override {
    return MockDefaultValueUtil::Create<MockAccountChangeEmailOperation>();
  }
  std::string GetSharedToken(const std::string&) const override { return IsKnownUser ? "shared" : ""; }
  void AccountReplaceTokens(const std::string&, const std::string&) override {}

 private:
  bool m_IsAccountCreationInProgress = false;
  int m_AccountCreationSkippedCount = 0;
  std::string m_UserEmailAddress;
};

}  // namespace MirelStore
