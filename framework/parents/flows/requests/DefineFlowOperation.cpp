/*
 * Fetches the flow configuration over the web and keeps the outcome as state, error, parsed answer
 * and expiry time. Start launches two routines that share one operation: Request sends and reads,
 * WatchDeadline cancels when time runs out. Both go by the state: whichever first moves it away
 * from Running settles the outcome, and the other then leaves it alone.
 */
#include "framework/parents/flows/requests/DefineFlowOperation.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/parents/flows/services/CoroutineRunner.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/settings/StorePrefs.h"
#include "framework/texts/Locale.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace MirelStore {

// --- What all of them share

IDefineFlowOperation::IDefineFlowOperation()
    : m_LastUpdateAt(DateTimeUtil::MinValue), m_ExpiresAt(DateTimeUtil::MinValue) {}

// An operation that has finished keeps its result; only a running one can be cancelled.
void IDefineFlowOperation::Cancel() {
  if (m_State == OperationState::Running) Fail(DefineFlowOperationError::Cancelled);
}

// The running time doubles as the deadline for the request. An answer that completes at 1,000,000
// goes stale at 1,600,000; any other state gets the earliest time and so counts as stale at once.
int64_t IDefineFlowOperation::GetExpiresAt(OperationState state) {
  static constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond;
  switch (state) {
    case OperationState::Running:
      return DateTimeUtil::UtcNow() + 30 * kSecond;
    case OperationState::Complete:
      return DateTimeUtil::UtcNow() + 10 * kMinute;
    default:
      return DateTimeUtil::MinValue;
  }
}

// --- From the server

std::string DefineFlowOperation::GetUrl(const std::string& serverUrl, MirelPlatform::Platform platform) {
  // No server address gives an empty URL, not a relative one.
  if (serverUrl.empty()) return {};
  std::string url = Format("{0}/config/flow?appVersion={1}&locale={2}&platform={3}", serverUrl,
                           AppInfoUtil::VersionString(), MirelLocalization::Locale::Current().Identifier(),
                           NameOf(platform));
  std::string productLine = StorePrefs::Instance()->WebService().ConfigProductLine();
  return productLine.empty() ? url : url + "&productLine=" + productLine;
}

DefineFlowOperation::Ref DefineFlowOperation::Start(const std::string& url) {
  auto operation = std::make_shared<DefineFlowOperation>();
  engine::Ref<CoroutineRunner> runner = CoroutineRunner::Instance();
  // Without a runner the caller still gets an object, but no request is sent and its expiry stays
  // at the earliest time.
  if (!runner) return operation;
  operation->m_ExpiresAt = GetExpiresAt(OperationState::Running);
  // Set before the routines start, because both check for Running and would otherwise give up.
  operation->m_State = OperationState::Running;
  runner->StartRoutine(Request(operation, url));
  runner->StartRoutine(WatchDeadline(operation, operation->m_ExpiresAt));
  return operation;
}

// Both parameters are taken by value: the routine outlives the call to Start, and its copy of the
// pointer keeps the operation alive while it waits.
Routine DefineFlowOperation::Request(Ref self, std::string url) {
  auto request = std::make_shared<WebRequest>(url);
  Log::Info(Format("[DefineFlowOperation] Sending request: url = {0}", url), StoreContext::Store());
  request->Send();
  co_await request;
  // The deadline or a caller may have cancelled during the wait; a late answer must not overwrite
  // that.
  if (self->m_State == OperationState::Running)
    self->Read(*request);
  else
    Log::Warning("[DefineFlowOperation] Operation was cancelled. Ignoring web request return.",
                 StoreContext::Store());
}

void DefineFlowOperation::Read(const WebRequest& request) {
  if (!request.Succeeded()) {
    Fail(DefineFlowOperationError::RequestError);
    return Log::Warning(Format("[DefineFlowOperation] Request failed: status = {0}, error='{1}'",
                               request.Status(), request.Error()),
                        StoreContext::Store());
  }
  try {
    // Parsing comes first, as it may throw, and then the earlier flow is left untouched. The state
    // turns Complete only after the other fields are filled, so whoever sees it finds them ready.
    m_Flow = StoreDefineFlow::FromJson(request.Text());
    m_Error = DefineFlowOperationError::None;
    m_ExpiresAt = GetExpiresAt(OperationState::Complete);
    m_RawData = request.Text();
    m_LastUpdateAt = DateTimeUtil::UtcNow();
    m_State = OperationState::Complete;
    Log::Info(Format("[DefineFlowOperation] Request complete: data = {0}", m_RawData), StoreContext::Store());
  } catch (const std::exception& wrong) {
    Fail(DefineFlowOperationError::JsonError);
    Log::Warning(Format("[DefineFlowOperation] Request failed: exception = {0} - data = {1}", wrong.what(),
                        request.Text()),
                 StoreContext::Store());
  }
}

// The deadline is passed as a copy since m_ExpiresAt moves on when the answer arrives. It is
// checked once a frame.
Routine DefineFlowOperation::WatchDeadline(Ref self, int64_t deadline) {
  while (self->m_State == OperationState::Running && DateTimeUtil::UtcNow() <= deadline) co_await NextFrame();
  // The loop also ends when the request finishes, and then there is nothing to cancel.
  if (self->m_State != OperationState::Running) co_return;
  Log::Warning("[DefineFlowOperation] Cancelling due to timeout...", StoreContext::Store());
  // This changes the operation's state only; the web request itself isn't stopped here.
  self->Cancel();
}

void DefineFlowOperation::Cancel() {
  if (m_State != OperationState::Running) return;
  Log::Warning("[DefineFlowOperation] Cancelled state set", StoreContext::Store());
  IDefineFlowOperation::Cancel();
}

}  // namespace MirelStore
