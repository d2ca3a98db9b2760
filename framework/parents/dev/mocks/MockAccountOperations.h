#pragma once
// What the account service would answer, without one. Each runs for a tenth of a second, or until its time is
// up.
#include "framework/parents/account/server/AccountOperations.h"
#include "framework/parents/dev/mocks/MockDefaultValueUtil.h"
#include "framework/parents/flows/services/CoroutineRunner.h"

namespace MirelStore {

// Its tokens are nobody's, and apart from the real ones.
class MockAccountWebServerConfig : public IAccountWebServerConfig {
 public:
  static constexpr const char *kAccessToken = "Mirel.WebService.Accounts.Mock.AccessToken",
                              *kRefreshToken = "Mirel.WebService.Accounts.Mock.RefreshToken";
  std::string AccountApiServerUrl() const override { return {}; }
  std::string StoreApiServerUrl() const override { return {}; }
  std::string AccessToken() const override { return AccountWebServerConfig::StoredToken(kAccessToken); }
  void SetAccessToken(const std::string& token) override {
    AccountWebServerConfig::StoreToken(kAccessToken, token);
  }
  std::string RefreshToken() const override { return AccountWebServerConfig::StoredToken(kRefreshToken); }
  void SetRefreshToken(const std::string& token) override {
    AccountWebServerConfig::StoreToken(kRefreshToken, token);
  }
  void FetchToken() override {}
  bool IsFetchingToken() const override { return false; }
  std::string GetBasicAuthorizationToken() override { return {}; }
};

template <class T, class Interface>
class MockAccountOperation : public Interface {
 public:
  template <class... A>
  explicit MockAccountOperation(A... first)
      : Interface(first..., std::make_shared<MockAccountWebServerConfig>()) {}
  void Start() override {}
  static std::span<const Preset<T>> Presets() {
    static constexpr Preset<T> presets[] = {{"TimeOut", "Time Out", &TimeOut},
                                            {"UnknownError", "Unknown Error", &UnknownError},
                                            {"Complete", "Complete", &Complete, true}};
    return presets;
  }

 protected:
  using Result = std::shared_ptr<T>;
  typename Interface::Call Describe() const override { return {}; }
  // What else changes with its end.
  virtual void OnEnd(bool /*isComplete*/) {}
  void SetTokens(const std::string& access, const std::string& refresh) {
    this->m_WebServerConfig->SetAccessToken(access);
    this->m_WebServerConfig->SetRefreshToken(refresh);
  }

  // --- Ways to end
  static Result Complete() {
    return EndLater(AccountOperationError::None, [](T&) {});
  }
  static Result UnknownError() {
    return EndLater(AccountOperationError::Unknown, [](T&) {});
  }
  template <auto kWhy>
  static Result Refused() {
    return EndLater(AccountOperationError::RequestError, [](T& mock) { mock.m_RequestError = kWhy; });
  }
  static Result TimeOut() {
    auto mock = std::make_shared<T>();
    mock->RunOperation(RunUntilExpires(*mock));
    return mock;
  }

  static Result EndLater(AccountOperationError error, void (*change)(T&)) {
    auto mock = std::make_shared<T>();
    mock->m_State = OperationState::Running;
    auto end = [mock, error, change] {
      change(*mock);
      mock->m_Error = error;
      mock->m_State = error == AccountOperationError::None ? OperationState::Complete : OperationState::Error;
      static_cast<MockAccountOperation&>(*mock).OnEnd(error == AccountOperationError::None);
    };
    if (engine::Ref<CoroutineRunner> runner = CoroutineRunner::Instance()) runner->Delay(end);
    return mock;
  }

 private:
  static engine::Routine RunUntilExpires(T& mock) {
    while (mock.KeepWaiting()) co_await engine::NextFrame();
  }
};

class MockAccountCreationOperation
    : public MockAccountOperation<MockAccountCreationOperation, IAccountCreationOperation> {
 public:
  static std::span<const Preset<MockAccountCreationOperation>> Presets();

 protected:
  void OnEnd(bool isComplete) override;
};

class MockAccountSignInOperation
    : public MockAccountOperation<MockAccountSignInOperation, IAccountSignInOperation> {
 public:
  static std::span<const Preset<MockAccountSignInOperation>> Presets();

 protected:
  void OnEnd(bool isComplete) override;
};

class MockSingleSignOnOperation
    : public MockAccountOperation<MockSingleSignOnOperation, IAccountSingleSignOnOperation> {
 public:
  static std::span<const Preset<MockSingleSignOnOperation>> Presets();
  std::string AccessToken() const override { return m_WebServerConfig->AccessToken(); }
  std::string RefreshToken() const override { return m_WebServerConfig->RefreshToken(); }

 protected:
  void OnEnd(bool isComplete) override;
};

class MockAccountGetOneTimePasscodeOperation
    : public MockAccountOperation<MockAccountGetOneTimePasscodeOperation,
                                  IAccountGetOneTimePasscodeOperation> {
 public:
  static std::span<const Preset<MockAccountGetOneTimePasscodeOperation>> Presets();

 protected:
  void OnEnd(bool isComplete) override;
};

class MockAccountResetPasswordOperation
    : public MockAccountOperation<MockAccountResetPasswordOperation, AccountOperation> {};
class MockAccountContactUsOperation
    : public MockAccountOperation<MockAccountContactUsOperation, AccountOperation> {};

class MockAccountSignOutOperation
    : public MockAccountOperation<MockAccountSignOutOperation, AccountOperation> {
 protected:
  void OnEnd(bool isComplete) override;
};

class MockAccountFetchInfoOperation
    : public MockAccountOperation<MockAccountFetchInfoOperation, IAccountFetchInfoOperation> {
 protected:
  void OnEnd(bool isComplete) override;
};

// What the page is called, without a server before it.
class MockAccountChangeEmailOperation
    : public MockAccountOperation<MockAccountChangeEmailOperation, AccountChangeOperation> {
 public:
  MockAccountChangeEmailOperation() : MockAccountOperation("/account/changeemail/") {}

 protected:
  void OnEnd(bool isComplete) override;
};
class MockAccountChangePasswordOperation
    : public MockAccountOperation<MockAccountChangePasswordOperation, AccountChangeOperation> {
 public:
  MockAccountChangePasswordOperation() : MockAccountOperation("/account/changepassword/") {}

 protected:
  void OnEnd(bool isComplete) override;
};

}  // namespace MirelStore
