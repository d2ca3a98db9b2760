#pragma once
// What the app knows about its user: which start this is, what parents have seen and agreed to, their
// account.
#include <memory>
#include <string>

#include "framework/parents/account/AccountModel.h"
#include "framework/parents/flows/model/ConfigModel.h"
#include "framework/parents/flows/requests/InternetReachabilityOperation.h"

namespace MirelStore {

class IStoreModel {
 public:
  using ReachabilityOperation = std::shared_ptr<IInternetReachabilityOperation>;
  virtual ~IStoreModel() = default;
  // Where a new answer of the server goes; who brings A/B tests and portfolios sets them.
  static inline engine::Delegate<void(const ABTestListConfiguration&)> UpdateABTests;
  static inline engine::Delegate<void(const PortfolioConfiguration&)> ApplyPortfolioConfiguration;

  void Init();  // once; the models below do it when they are first asked for
  bool IsInitialized() const { return m_IsInitialized; }
  IAccountModel& Account();
  IConfigModel& Config();

  virtual bool IsFirstAppRun() const;        // of the installation
  virtual bool IsFirstStoreRun() const = 0;  // the first run with screens for parents
  virtual bool IsInternetReachable() const = 0;
  ReachabilityOperation CheckInternetReachability();  // to wait for; the running one, or a new one

  bool IsDataCollectionAllowed() const;
  void SetDataCollectionAllowed(bool allowed);
  bool DidDisplayParentsArea() const;
  void SetDidDisplayParentsArea(bool did);
  bool DoesUserPredateBundles() const;  // has played when each toy was an app of its own
  void SetDoesUserPredateBundles(bool does);
  bool DidDisplayBundlesLaunchNotice() const;  // within the last 7 days
  void SetDidDisplayBundlesLaunchNotice();
  // As it was when it was first asked for: an agreement counts from the next start on.
  bool HasAcceptedUpdatedPolicies();
  void SetHasAcceptedUpdatedPolicies(bool has);

  // What comes from the server: the configuration, then the account.
  bool HasExpiredData() { return Config().HasExpiredData(); }
  void ClearData() { Config().ClearData(); }
  void ClearExpiredData();
  using FetchCallback = engine::Delegate<void(bool)>;
  FetchCallback OnDidFetchDataAction;
  void FetchData(FetchCallback onComplete = {});
  engine::Routine FetchDataAsync(FetchCallback onComplete);

 protected:
  virtual std::shared_ptr<IAccountModel> CreateAccountModel() = 0;
  virtual std::shared_ptr<IConfigModel> CreateConfigModel() = 0;
  virtual ReachabilityOperation CreateInternetReachabilityOperation() const = 0;
  ReachabilityOperation m_InternetReachabilityOperation;

 private:
  void UpdateAnalyticsProperties();
  std::shared_ptr<IAccountModel> m_AccountModel;
  std::shared_ptr<IConfigModel> m_ConfigModel;
  std::optional<bool> m_HasAcceptedUpdatedPolicies;
  bool m_IsInitialized = false;
};

class StoreModel : public IStoreModel {
 public:
  StoreModel();  // counts as a start of the app
  bool IsFirstStoreRun() const override;
  bool IsInternetReachable() const override;

 protected:
  std::shared_ptr<IAccountModel> CreateAccountModel() override;
  std::shared_ptr<IConfigModel> CreateConfigModel() override;
  ReachabilityOperation CreateInternetReachabilityOperation() const override;

 private:
  std::string m_StoreApiServerUrl;
};

}  // namespace MirelStore
