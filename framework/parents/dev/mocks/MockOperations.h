#pragma once
// What the store's requests would answer.
#include "framework/parents/dev/mocks/MockableTypeUtil.h"
#include "framework/parents/flows/requests/DefineFlowOperation.h"
#include "framework/parents/flows/requests/InternetReachabilityOperation.h"

namespace MirelStore {

// Reachable or NotReachable, at once.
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
  static std::span<const Preset<MockSettingsFlow>> Presets();  // Default, ForceAccountCreation
};
struct MockUpdateVersionFlow : UpdateVersionFlow {
  static std::span<const Preset<MockUpdateVersionFlow>> Presets();  // NoUpdate, UpdateAvailable
};

// Complete or UnknownError, a tenth of a second later.
class MockDefineFlowOperation : public IDefineFlowOperation {
 public:
  static std::shared_ptr<MockDefineFlowOperation> Start(DefineFlowOperationError error);
  static std::span<const Preset<MockDefineFlowOperation>> Presets();
  static std::span<const Mockable<MockDefineFlowOperation>> MockableProperties();

 private:
  void End(DefineFlowOperationError error);
};

}  // namespace MirelStore
