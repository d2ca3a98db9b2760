#pragma once
// A store that never reaches a network, in the state that a flow is tried in.
#include "framework/parents/dev/mocks/MockAccountModel.h"
#include "framework/parents/dev/mocks/MockOperations.h"
#include "framework/parents/flows/model/StoreModel.h"

namespace MirelStore {

class MockConfigModel : public IConfigModel {
 public:
  std::string LastUpdateVersionDisplayed() const override { return m_LastUpdateVersionDisplayed; }
  void SetLastUpdateVersionDisplayed(const std::string& version) override {
    m_LastUpdateVersionDisplayed = version;
  }
  static std::span<const Preset<MockConfigModel>> Presets();

 protected:
  Operation CreateDefineFlowOperation() override {
    return MockDefaultValueUtil::Create<MockDefineFlowOperation>();
  }

 private:
  std::string m_LastUpdateVersionDisplayed;
};

class MockStoreModel : public IStoreModel {
 public:
  explicit MockStoreModel(bool isFirstAppRun = true, bool isFirstStoreRun = true)
      : m_IsFirstAppRun(isFirstAppRun), m_IsFirstStoreRun(isFirstStoreRun) {}
  bool IsFirstAppRun() const override { return m_IsFirstAppRun; }
  bool IsFirstStoreRun() const override { return m_IsFirstStoreRun; }
  bool IsInternetReachable() const override {
    return MockDefaultValueUtil::Create<MockInternetReachabilityOperation>()->IsReachable();
  }
  // DefaultPreset, NotFirstRun, NotFirstRunShowGetStarted, UserMigrationFreeUser
  static std::span<const Preset<MockStoreModel>> Presets();

 protected:
  std::shared_ptr<IAccountModel> CreateAccountModel() override {
    return MockDefaultValueUtil::Create<MockAccountModel>();
  }
  std::shared_ptr<IConfigModel> CreateConfigModel() override {
    return MockDefaultValueUtil::Create<MockConfigModel>();
  }
  ReachabilityOperation CreateInternetReachabilityOperation() const override {
    return MockDefaultValueUtil::Create<MockInternetReachabilityOperation>();
  }

 private:
  bool m_IsFirstAppRun, m_IsFirstStoreRun;
};

}  // namespace MirelStore
