/*
 * Runs a request to the account service as a coroutine, next to a second one that watches the time
 * limit. RunOperation starts both; Send asks the subclass for its Call, fetches a token, sends,
 * and hands the answer to Read, which lets the subclass parse it and settles m_State and m_Error.
 * The coroutines share these fields: the watcher stops once m_State isn't Running. With the
 * parents' token a 401 leaves the state at Running, and RunWithAuth has the token traded and sends
 * a second time.
 */
#include "framework/parents/account/server/AccountOperation.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/debug/overlay/DebugUtils.h"
#include "framework/parents/flows/services/CoroutineRunner.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace engine;
using MirelDebug::DebugUtils;
using MirelUtils::DateTimeUtil;

namespace MirelStore {

// HTTP 401, Unauthorized. In the base class it ends the operation; AccountAuthOperation takes it
// as the sign to refresh its token.
constexpr int64_t kRejected = 401;

// --- The frame

bool AccountOperation::HasExpiredData() const {
  if (m_State == OperationState::Error) return true;
  // 0 means no expiry. An operation that keeps no data still has its time limit here when it is
  // complete, so with the usual limit it counts as expired 30 seconds after its start.
  return m_State != OperationState::Unknown && m_ExpiresAt != 0 && m_ExpiresAt < DateTimeUtil::UtcNow();
}

void AccountOperation::Cancel() {
  if (m_State != OperationState::Running) return;
  Warn("[[WebService]  Cancelled state set");
  Fail(AccountOperationError::Cancelled);
}

void AccountOperation::RunOperation(Routine routine) {
  engine::Ref<CoroutineRunner> runner = CoroutineRunner::Instance();
  if (!runner) {
    Warn("[WebService] The operation can't be started: the app is about to end.");
    return Fail(AccountOperationError::Unknown);
  }
  // State and deadline are set before the routines start, because a watcher that found another
  // state than Running would end at once. The limit covers the whole operation, a token refresh
  // and a second request included.
  m_State = OperationState::Running;
  m_ExpiresAt = DateTimeUtil::UtcNow() + TimeLimit();
  // shared_from_this needs an owner, so Start can't be called from a constructor; StartOperation
  // makes the object first.
  runner->StartRoutine(Keep(shared_from_this(), std::move(routine)));
  runner->StartRoutine(WatchDeadline(shared_from_this(), m_ExpiresAt));
}

// It lives until its request has ended, also when nobody waits for it.
Routine AccountOperation::Keep(Ref, Routine routine) { co_await std::move(routine); }

Routine AccountOperation::WatchDeadline(Ref self, int64_t deadline) {
  while (self->m_State == OperationState::Running && DateTimeUtil::UtcNow() <= deadline) co_await NextFrame();
  if (self->m_State != OperationState::Running) co_return;
  self->Warn("[WebService] Cancelling operation due to timeout...");
  self->Cancel();
}

// --- The log never shows a token

void AccountOperation::Warn(const std::string& text) const { Log::Warning(text, StoreContext::Store()); }

void AccountOperation::LogState() const {
  std::string text = Format("[WebService] Request {0} ({1})", NameOf(m_State), ShownUrl()),
              data = DebugUtils::WithoutSecrets(m_RequestResult);
  if (m_State == OperationState::Error)
    return Warn(text + Format(" :\n  error = {0}. \n  response code = {1}.\n  received data = {2}.",
                              NameOf(m_Error), m_ResponseCode, data));
  if (m_ResponseCode >= 1 || !data.empty())
    text += Format(" :\n  response code = {0}.\n  received data = {1}.", m_ResponseCode, data);
  Log::Info(text, StoreContext::Store());
}

// --- One request

Routine AccountOperation::Send() {
  Call call = Describe();
  m_RequestUrl = m_WebServerConfig->AccountApiServerUrl() + call.path;
  std::string token;
  try {
    if (call.authorization == AuthorizationType::Basic)
      token = m_WebServerConfig->GetBasicAuthorizationToken();
    if (call.authorization == AuthorizationType::Bearer) token = m_WebServerConfig->AccessToken();
  } catch (const std::exception&) {
    Log::Error("Couldn't get authorization token", StoreContext::Store());
    // RunWithAuth then finds a state other than Running and doesn't try again.
    Fail(AccountOperationError::AuthorizationFailed);
    co_return;
  }
  std::shared_ptr<WebRequest> request = AccountWebServerConfig::CreateRequest(
      m_RequestUrl, call.method, call.authorization, token, call.bodyType);
  if (!call.body.empty()) {
    request->SetBody(call.body);
    Log::Info(Format("[WebService] Request {0} ({1}) :\n  sending data = {2}.", NameOf(m_State), ShownUrl(),
                     DebugUtils::WithoutSecrets(call.bodyForLog)),
              StoreContext::Store());
  }
  Prepare(*request);
  request->Send();
  co_await request;
  // m_State isn't checked here, so a late answer can turn a cancelled operation into a complete
  // one.
  Read(*request);
}

void AccountOperation::Read(const WebRequest& request) {
  // Code and text are stored before the subclass is asked, because its ReadReply or ReadFailure
  // may look at them.
  m_ResponseCode = request.ConnectionFailed() ? 0 : request.Status();  // half an answer is none
  m_RequestResult = request.Text();
  if (!AccountWebServerConfig::IsRequestSuccessful(request)) {
    ReadFailure(m_ResponseCode, m_RequestResult);
    return LogState();
  }
  try {
    ReadReply(m_RequestResult);
    // Reached when ReadReply hasn't thrown. Resetting m_Error clears the AuthorizationFailed that
    // a rejected first try left.
    m_Error = AccountOperationError::None;
    m_State = OperationState::Complete;
    if (KeepsData()) m_ExpiresAt = DateTimeUtil::UtcNow() + 10 * 60 * 1000;
  } catch (const std::exception&) {
    Fail(AccountOperationError::ResponseParsingFailed);
  }
  LogState();
}

void AccountOperation::ReadFailure(int64_t status, const std::string&) {
  Fail(status == kRejected ? AccountOperationError::AuthorizationFailed : AccountOperationError::Unknown);
}

// --- With the parents' token

void AccountAuthOperation::Start() {
  if (m_WebServerConfig && !m_WebServerConfig->RefreshToken().empty()) return RunOperation(RunWithAuth());
  Log::Error("[AccountOperation][Error] Cannot start an authenticated operation without a token.",
             StoreContext::Store());
  Fail(AccountOperationError::Unknown);
}

void AccountAuthOperation::ReadFailure(int64_t status, const std::string&) {
  if (status != kRejected) return Fail(AccountOperationError::Unknown);
  m_Error = AccountOperationError::AuthorizationFailed;  // and it goes on
}

Routine AccountAuthOperation::RunWithAuth() {
  auto isRejected = [this] {
    return m_State == OperationState::Running && m_Error == AccountOperationError::AuthorizationFailed;
  };
  // Kept for a comparison after the answer: if the token differs by then, it has been refreshed
  // elsewhere and FetchToken is skipped.
  std::string sent = m_WebServerConfig->AccessToken();
  co_await Send();
  if (!isRejected()) co_return;
  Log::Info(Format("[AccountOperation][Info] Authorization Failed, Refreshing tokens for {0}", ShownUrl()),
            StoreContext::Store());
  // Somebody else may have had it traded meanwhile.
  if (m_WebServerConfig->AccessToken() == sent) m_WebServerConfig->FetchToken();
  while (m_WebServerConfig->IsFetchingToken()) co_await NextFrame();
  if (m_WebServerConfig->AccessToken().empty()) {
    Log::Info(Format("[AccountOperation][Info] Refreshing token failed for {0}.", ShownUrl()),
              StoreContext::Store());
    Fail(AccountOperationError::AuthorizationFailed);
    co_return;
  }
  Log::Info(Format("[AccountOperation][Info] Refreshing token was successful for {0}", ShownUrl()),
            StoreContext::Store());
  co_await Send();
  // A second 401 has left the state at Running again. There is no third try, and m_Error already
  // holds AuthorizationFailed.
  if (isRejected()) m_State = OperationState::Error;
}

}  // namespace MirelStore
