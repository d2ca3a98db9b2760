/*
 * Keeps facts about the user in Preferences and ties together the account and configuration
 * models, the reachability check and analytics. Account and Config run Init themselves, so both
 * models exist whenever either is asked for. A fetch waits for the configuration, hands a good
 * answer to the delegates for A/B tests and portfolios, then fetches the account and reports.
 * StoreModel supplies the concrete models, and its constructor moves a stored first-run marker on.
 */
#include "framework/parents/flows/model/StoreModel.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/parents/flows/services/CoroutineRunner.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/settings/PlayerPrefsUtil.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace MirelStore {

// --- Stored values

static std::string Key(const char* name) {
  return PlayerPrefsUtil::AppendPlayerPrefsPrefix(std::string("{0}.Store.StoreModel.") + name);
}
// Used as it stands, without the prefix that Key adds. Another spelling would lose agreements
// already stored.
static constexpr const char* kPoliciesKey =
    "MirelBundleUserMigration.BundleUserMigrationCoordinator.HasAcceptedUpdatedPolicies";

bool IStoreModel::IsFirstAppRun() const { return Application::SessionCount() < 2; }

bool IStoreModel::IsDataCollectionAllowed() const {
  return Preferences::GetInt(Key("IsDataCollectionAllowed")) == 1;
}
void IStoreModel::SetDataCollectionAllowed(bool allowed) {
  Preferences::SetInt(Key("IsDataCollectionAllowed"), allowed);
  Preferences::Save();
}

bool IStoreModel::DidDisplayParentsArea() const {
  return Preferences::GetInt(Key("DidDisplayParentsAreaKey")) == 1;
}
void IStoreModel::SetDidDisplayParentsArea(bool did) {
  Preferences::SetInt(Key("DidDisplayParentsAreaKey"), did);
}

// With nothing stored the default 1 answers yes, so new users have to be marked with an explicit
// false.
bool IStoreModel::DoesUserPredateBundles() const {
  return Preferences::GetInt(Key("DoesUserPredateBundles"), 1) != 0;
}
void IStoreModel::SetDoesUserPredateBundles(bool does) {
  Preferences::SetInt(Key("DoesUserPredateBundles"), does);
}

// The stored value is a time, not a flag. Shown 6 days ago gives 518,400,000 ms, below the week's
// 604,800,000, so true; after 8 days it is false again. Text that can't be parsed counts as not
// shown.
bool IStoreModel::DidDisplayBundlesLaunchNotice() const {
  static constexpr int64_t kWeek = 7LL * 24 * 60 * 60 * 1000;
  std::optional<int64_t> shown =
      DateTimeUtil::TryParse(Preferences::GetString(Key("DidDisplayBundlesLaunchNoticeKey")));
  return shown && DateTimeUtil::Now() - *shown < kWeek;
}
void IStoreModel::SetDidDisplayBundlesLaunchNotice() {
  Preferences::SetString(Key("DidDisplayBundlesLaunchNoticeKey"),
                         DateTimeUtil::ToString(DateTimeUtil::Now()));
  Preferences::Save();
}

bool IStoreModel::HasAcceptedUpdatedPolicies() {
  if (!m_HasAcceptedUpdatedPolicies) m_HasAcceptedUpdatedPolicies = Preferences::GetInt(kPoliciesKey) != 0;
  return *m_HasAcceptedUpdatedPolicies;
}
void IStoreModel::SetHasAcceptedUpdatedPolicies(bool has) { Preferences::SetInt(kPoliciesKey, has); }

// --- Its models

void IStoreModel::Init() {
  // The flag is set before the models are made, so a nested call returns at once instead of making
  // them twice.
  if (std::exchange(m_IsInitialized, true)) return;
  m_ConfigModel = CreateConfigModel();
  m_ConfigModel->GetDefaultDefineFlowFunc = [] {
    Ref<StorePrefs> prefs = StorePrefs::Find();
    return prefs ? prefs->StoreOfflineWebConfigsPrefs.GetOfflineDefineFlow() : std::nullopt;
  };
  m_AccountModel = CreateAccountModel();
  // Subscribed before the account's Init, so that an update raised in there already reaches
  // analytics. The call after it sets the property even when no update came.
  m_AccountModel->OnAccountDataUpdated.Add([this] { UpdateAnalyticsProperties(); });
  m_AccountModel->Init();
  UpdateAnalyticsProperties();
}

IAccountModel& IStoreModel::Account() {
  Init();
  return *m_AccountModel;
}
IConfigModel& IStoreModel::Config() {
  Init();
  return *m_ConfigModel;
}

void IStoreModel::UpdateAnalyticsProperties() {
  std::string account = m_AccountModel->AccountId();
  StoreAnalytics::SetProperty(StoreAnalytics::AccountIdProperty, account.empty() ? "Unknown" : account);
}

IStoreModel::ReachabilityOperation IStoreModel::CheckInternetReachability() {
  ReachabilityOperation& latest = m_InternetReachabilityOperation;
  // The member is replaced through the reference, so later callers share the new check until it
  // stops waiting.
  if (!latest || !latest->KeepWaiting()) latest = CreateInternetReachabilityOperation();
  return latest;
}

// --- From the server

void IStoreModel::ClearExpiredData() {
  if (HasExpiredData()) ClearData();
}

// Without a runner nothing starts, and onComplete isn't called.
void IStoreModel::FetchData(FetchCallback onComplete) {
  if (Ref<CoroutineRunner> runner = CoroutineRunner::Instance())
    runner->StartRoutine(FetchDataAsync(std::move(onComplete)));
}

Routine IStoreModel::FetchDataAsync(FetchCallback onComplete) {
  IConfigModel::Operation operation = Config().DefineFlow();
  co_await operation;
  // Success speaks of the configuration alone. The account is fetched after a failure too, and its
  // result doesn't change what the callbacks get.
  bool success = operation->State() == OperationState::Complete;
  if (success) {
    UpdateABTests(operation->Flow().ABTestListConfiguration);
    ApplyPortfolioConfiguration(operation->Flow().PortfolioConfiguration);
  }
  co_await Account().FetchDataAsync({});
  Log::Info(Format("[StoreModel] Fetched data: success = {0}", success), StoreContext::Store());
  onComplete(success);
  OnDidFetchDataAction(success);
}

// --- The app's own

StoreModel::StoreModel() : m_StoreApiServerUrl(StorePrefs::Instance()->WebService().ServerUrl()) {
  // Holds the value from before this start: -1 none, 1 first run, 0 later. A first whole start
  // stores 1 and leaves it, since the last check looks at this old value; the next start reads 1
  // and stores 0. A first start of another kind stores 0 straight away. A second StoreModel in one
  // run would therefore end the first run early.
  int marker = Preferences::GetInt(Key("IsFirstRun"), -1);
  if (marker == -1) {
    const bool isWhole = Device::StartWay() == StartWay::kWhole;
    Preferences::SetInt(Key("IsFirstRun"), isWhole);
    // Also at the next start, if nobody has seen the greeting by then.
    if (isWhole) IAccountModel::SetShouldDisplayGetStarted(true);
  }
  if (marker == 1) Preferences::SetInt(Key("IsFirstRun"), 0);
}
bool StoreModel::IsFirstStoreRun() const { return Preferences::GetInt(Key("IsFirstRun"), 1) == 1; }

bool StoreModel::IsInternetReachable() const {
  const ReachabilityOperation& latest = m_InternetReachabilityOperation;
  // A completed check decides until a new one replaces it; with none, or one running or failed,
  // the device's network state has to do.
  return latest && latest->State() == OperationState::Complete ? latest->IsReachable()
                                                               : InternetReachabilityOperation::HasNetwork();
}

std::shared_ptr<IAccountModel> StoreModel::CreateAccountModel() { return std::make_shared<AccountModel>(); }
std::shared_ptr<IConfigModel> StoreModel::CreateConfigModel() {
  return std::make_shared<ConfigModel>(m_StoreApiServerUrl);
}
IStoreModel::ReachabilityOperation StoreModel::CreateInternetReachabilityOperation() const {
  return InternetReachabilityOperation::Start();
}

}  // namespace MirelStore
