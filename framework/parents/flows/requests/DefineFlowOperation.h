#pragma once
// Asks the store's server for the configuration of the flows. Whoever waits isn't kept longer than 30 s.
#include <cstdint>
#include <memory>

#include "framework/delivery/platform/Platform.h"
#include "framework/parents/flows/requests/FlowConfiguration.h"
#include "framework/parents/flows/requests/StoreOperation.h"

namespace engine {
class WebRequest;
}

namespace MirelStore {

enum class DefineFlowOperationError { None, Unknown, Cancelled, RequestError, JsonError };

// The answer, wherever it comes from. Times are milliseconds since 1970, UTC.
class IDefineFlowOperation : public StoreOperation<DefineFlowOperationError> {
 public:
  int64_t LastUpdateAt() const { return m_LastUpdateAt; }
  int64_t ExpiresAt() const { return m_ExpiresAt; }
  const StoreDefineFlow& Flow() const { return m_Flow; }  // counts once it is complete
  const std::string& RawData() const { return m_RawData; }
  std::string FormattedData() const { return StoreDefineFlow::FormatJson(m_RawData); }
  virtual void Cancel();

  // When an operation that enters this state now goes stale.
  static int64_t GetExpiresAt(OperationState state);

 protected:
  IDefineFlowOperation();
  int64_t m_LastUpdateAt, m_ExpiresAt;
  StoreDefineFlow m_Flow;
  std::string m_RawData;
};

class DefineFlowOperation : public IDefineFlowOperation {
 public:
  using Ref = std::shared_ptr<DefineFlowOperation>;
  static Ref Start(const std::string& url);
  static std::string GetUrl(const std::string& serverUrl, MirelPlatform::Platform platform);
  void Cancel() override;

 private:
  static engine::Routine Request(Ref self, std::string url);
  static engine::Routine WatchDeadline(Ref self, int64_t deadline);
  void Read(const engine::WebRequest& request);
};

}  // namespace MirelStore
