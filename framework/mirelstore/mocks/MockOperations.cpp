#include "framework/mirelstore/mocks/MockOperations.h"

#include "framework/mirelstore/services/CoroutineRunner.h"

namespace MirelStore {

std::span<const Preset<MockInternetReachabilityOperation>> MockInternetReachabilityOperation::Presets() {
  using Operation = MockInternetReachabilityOperation;
  static constexpr Preset<Operation> presets[] = {
      {"Not Reachable", [] { return std::make_shared<Operation>(InternetReachability::NotReachable); }},
      {"Reachable", [] { return std::make_shared<Operation>(); }, true}};
  return presets;
}

std::span<const Preset<MockSettingsFlow>> MockSettingsFlow::Presets() {
  static constexpr Preset<MockSettingsFlow> presets[] = {
      {"Default", [] { return std::make_shared<MockSettingsFlow>(); }, true},
      {"Force Account Creation", [] {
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
      {"No Update", [] { return Announce(0); }, true}, {"Update Available", [] { return Announce(1); }}};
  return presets;
}

std::span<const Preset<MockDefineFlowOperation>> MockDefineFlowOperation::Presets() {
  using Error = DefineFlowOperationError;
  static constexpr Preset<MockDefineFlowOperation> presets[] = {
      {"Complete", [] { return Start(Error::None); }, true},
      {"Unknown Error", [] { return Start(Error::Unknown); }}};
  return presets;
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
  m_Flow.SettingsFlow = *MockValues::Create<MockSettingsFlow>();
  m_Flow.UpdateVersionFlow = *MockValues::Create<MockUpdateVersionFlow>();
  if (error != DefineFlowOperationError::None) return Fail(error);
  m_ExpiresAt = GetExpiresAt(OperationState::Complete);
  m_State = OperationState::Complete;
}

}  // namespace MirelStore
