#pragma once
// What the store's requests would answer.
#include "framework/mirelstore/mocks/MockValues.h"
#include "framework/mirelstore/requests/DefineFlowOperation.h"
#include "framework/mirelstore/requests/InternetReachabilityOperation.h"

namespace MirelStore {

// "Reachable" or "Not Reachable", at once.
class MockInternetReachabilityOperation : public IInternetReachabilityOperation {
 public:
  explicit MockInternetReachabilityOperation(
      InternetReachability reachability = InternetReachability::ReachableViaLocalAreaNetwork) {
    m_Reachability = reachability;
    m_State = OperationState::Complete;
  }
  static std::span<const Preset<MockInternetReachabilityOperation>> Presets();
};

struct MockSettingsFlow : SettingsFlow {
  static std::span<const Preset<MockSettingsFlow>> Presets();  // "Default", "Force Account Creation"
};
struct MockUpdateVersionFlow : UpdateVersionFlow {
  static std::span<const Preset<MockUpdateVersionFlow>> Presets();  // "No Update", "Update Available"
};

// "Complete" or "Unknown Error", a tenth of a second later.
class MockDefineFlowOperation : public IDefineFlowOperation {
 public:
  static std::shared_ptr<MockDefineFlowOperation> Start(DefineFlowOperationError error);
  static std::span<const Preset<MockDefineFlowOperation>> Presets();

 private:
  void End(DefineFlowOperationError error);
};

}  // namespace MirelStore
