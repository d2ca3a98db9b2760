#pragma once
// A request to the account service. It starts when it is made, takes 30 seconds at most, and runs once:
//   auto signIn = StartOperation<AccountSignInOperation>(email, password, kind, config);
//   co_await signIn;
//   if (signIn->State() == OperationState::Complete) ...
#include <cstdint>
#include <memory>
#include <string>

#include "framework/parents/account/server/AccountWebServerConfig.h"
#include "framework/parents/flows/requests/StoreOperation.h"

namespace MirelStore {

enum class AccountOperationError {
  None,
  Unknown,
  AuthorizationFailed,
  ResponseParsingFailed,
  RequestError,  // the service understood, and says why it refuses
  Cancelled
};

class AccountOperation : public StoreOperation<AccountOperationError>,
                         public std::enable_shared_from_this<AccountOperation> {
 public:
  using Ref = std::shared_ptr<AccountOperation>;
  using Config = std::shared_ptr<IAccountWebServerConfig>;
  explicit AccountOperation(Config webServerConfig) : m_WebServerConfig(std::move(webServerConfig)) {}

  // While it runs its time limit; afterwards until when its data is fresh. Milliseconds since 1970, UTC.
  int64_t ExpiresAt() const { return m_ExpiresAt; }
  bool HasExpiredData() const;
  // Of the last answer.
  const std::string& RequestUrl() const { return m_RequestUrl; }
  // What follows the question mark may be private: an e-mail address, for instance.
  std::string ShownUrl() const { return m_RequestUrl.substr(0, m_RequestUrl.find('?')); }
  int64_t RequestResponseCode() const { return m_ResponseCode; }
  const std::string& RequestResult() const { return m_RequestResult; }
  // Nobody waits any longer. An answer that comes all the same is taken.
  virtual void Cancel();
  virtual void Start() { RunOperation(Send()); }

 protected:
  // --- What one of them asks, and how it reads the answer
  struct Call {
    std::string method = "GET", path;
    AuthorizationType authorization = AuthorizationType::Basic;
    std::string body, bodyForLog;  // a secret isn't shown
    BodyType bodyType = BodyType::Json;
  };
  virtual Call Describe() const = 0;
  virtual void Prepare(engine::WebRequest& /*request*/) {}
  virtual void ReadReply(const std::string& /*text*/) {}              // throws what can't be read
  virtual void ReadFailure(int64_t status, const std::string& text);  // says what m_Error is
  virtual int64_t TimeLimit() const { return 30 * 1000; }             // milliseconds
  virtual bool KeepsData() const { return false; }                    // for 10 minutes

  void RunOperation(engine::Routine routine);
  engine::Routine Send();  // once
  void LogState() const;
  void Warn(const std::string& text) const;

  int64_t m_ExpiresAt = 0, m_ResponseCode = 0;  // 0: no expiry
  std::string m_RequestUrl, m_RequestResult;
  Config m_WebServerConfig;

 private:
  static engine::Routine Keep(Ref self, engine::Routine routine);
  static engine::Routine WatchDeadline(Ref self, int64_t deadline);
  void Read(const engine::WebRequest& request);
};

// With the parents' token. When the service rejects it, it is traded for a new one, and the request repeated.
class AccountAuthOperation : public AccountOperation {
 public:
  using AccountOperation::AccountOperation;
  void Start() override;

 protected:
  void ReadFailure(int64_t status, const std::string& text) override;
  bool KeepsData() const override { return true; }

 private:
  engine::Routine RunWithAuth();
};

template <class T, class... A>
std::shared_ptr<T> StartOperation(A&&... arguments) {
  auto operation = std::make_shared<T>(std::forward<A>(arguments)...);
  operation->Start();
  return operation;
}

}  // namespace MirelStore
