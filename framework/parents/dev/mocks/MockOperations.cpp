#include "framework/parents/dev/mocks/MockOperations.h"

#include "framework/parents/flows/services/CoroutineRunner.h"

namespace MirelStore {

std::span<const Preset<MockInternetReachabilityOperation>> MockInternetReachabilityOperation::Presets() {
  using Operation = MockInternetReachabilityOperation;
  static constexpr Preset<Operation> presets[] = {
      {"NotReachable", "Not Reachable",
       [] { return std::make_shared<Operation>(InternetReachability::NotReachable); }},
      {"Reachable", "Reachable", [] { return std::make_shared<Operation>(); }, true}};
  return presets;
}

std::span<const Preset<MockSettingsFlow>> MockSettingsFlow::Presets() {
  static constexpr Preset<MockSettingsFlow> presets[] = {
      {"Default", "Default", [] { return std::make_shared<MockSettingsFlow>(); }, true},
      {"ForceAccountCreation", "Force Account Creation", [] {
         auto flow = std::make_shared<MockSettingsFlow>();
         flow->ForceAccountCreation = true;
         return flow;
       }}};
  return presets;
}

static std::shared_ptr<MockUpdateVersionFlow> Announce(int majorSteps) {
  auto flow = std::make_shared<MockUpdateVersionFlow>();
  flow->UpdateVersion = AppInfoUtil::Version();
  flow->UpdateVersion.major += majorSteps;
  return flow;
}
std::span<const Preset<MockUpdateVersionFlow>> MockUpdateVersionFlow::Presets() {
  static constexpr Preset<MockUpdateVersionFlow> presets[] = {
      {"NoUpdate", "No Update", [] { return Announce(0); }, true},
      {"UpdateAvailable", "Update Available", [] { return Announce(1); }}};
  return presets;
}

std::span<const Preset<MockDefineFlowOperation>> MockDefineFlowOperation::Presets() {
  using Error = DefineFlowOperationError;
  static constexpr Preset<MockDefineFlowOperation> presets[] = {
      {"Complete", "Complete", [] { return Start(Error::None); }, true},
      {"UnknownError", "Unknown Error", [] { return Start(Error::Unknown); }}};
  return presets;
}

std::span<const Mockable<MockDefineFlowOperation>> MockDefineFlowOperation::MockableProperties() {
  using Operation = MockDefineFlowOperation;
  static constexpr Mockable<Operation> properties[] = {
      {"SettingsFlow", "Settings", &MockDefaultValueUtil::GetDefaultValueProvider<MockSettingsFlow>,
       [](Operation& operation, const void* value) {
         operation.m_Flow.SettingsFlow = *static_cast<const MockSettingsFlow*>(value);
       }},
      {"UpdateVersionFlow", "Update", &MockDefaultValueUtil::GetDefaultValueProvider<MockUpdateVersionFlow>,
       [](Operation& operation, const void* value) {
         operation.m_Flow.UpdateVersionFlow = *static_cast<const MockUpdateVersionFlow*>(value);
       }}};
  return properties;
}

std::shared_ptr<MockDefineFlowOperation> MockDefineFlowOperation::Start(DefineFlowOperationError error) {
  auto operation = std::make_shared<MockDefineFlowOperation>();
  operation->m_State = OperationState::Running;
  if (engine::Ref<CoroutineRunner> runner = CoroutineRunner::Instance())
    runner->Delay([operation, error] { operation->End(error); });
  return operation;
}

// One that was cancelled meanwhile stays so.
void MockDefineFlowOperation::End(DefineFlowOperationError error) {
  if (m_State != OperationState::Running) return;
  MockableTypeUtil::MockValues(*this);
  if (error != DefineFlowOperationError::None) return Fail(error);
  m_ExpiresAt = GetExpiresAt(OperationState::Complete);
  m_State = OperationState::Complete;
}

}  // namespace MirelStore
