/*
 * Shared steps for the account flows: reporting events, describing how a request ended, looking
 * for the internet, and handing over to the parental lock. Screens and further flows go through
 * the Runner, and what happens next arrives in the actions passed in. Connect is different: it is
 * awaited and answers through its reference.
 */
#include "framework/parents/account/AccountFlow.h"

#include "framework/debug/overlay/DebugUtils.h"
#include "framework/parents/flows/ParentalLockCoordinator.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;
using MirelDebug::DebugUtils;

namespace MirelStore {

// Without a StorePrefs object the defaults of StoreAccountPrefs apply, so callers need no check.
StoreAccountPrefs AccountFlow::Prefs() {
  engine::Ref<StorePrefs> prefs = StorePrefs::Find();
  return prefs ? prefs->Account : StoreAccountPrefs();
}

void AccountFlow::TrackPlain(const char* event, Info first, const Info& more) {
  first.insert(first.end(), more.begin(), more.end());
  StoreAnalytics::TrackEvent(event, first);
}
void AccountFlow::Track(const char* event, const std::string& action, const Info& more) const {
  TrackPlain(event, {{"Context", Context}, {"Action", action}}, more);
}

// "Request Error" is left out when there is no text; the other entries are there in any case. The
// result must pass through WithoutSecrets, since this list is meant for analytics.
AccountFlow::Info AccountFlow::Failure(const AccountOperation& operation, const std::string& requestError) {
  Info info{{"Error", NameOf(operation.Error())}};
  if (!requestError.empty()) info.push_back({"Request Error", requestError});
  info.push_back({"Request Error Url", operation.ShownUrl()});
  info.push_back({"Request Error Code", operation.RequestResponseCode()});
  info.push_back({"Request Result", DebugUtils::WithoutSecrets(operation.RequestResult())});
  return info;
}

// The unnamed pointer lives in the coroutine's frame, which keeps the flow alive until the step
// has ended. It has to be taken by value: a reference could dangle after the first suspension.
Routine AccountFlow::Keep(std::shared_ptr<Coordinator>, Routine step) { co_await std::move(step); }

// The answer is written after the last wait, so the caller's variable must outlive this routine.
// The connecting view is not closed here.
Routine AccountFlow::Connect(bool& isReachable) {
  std::shared_ptr<IViewLoader> waiting = Factory().CreateViewLoader<ActivityIndicatorConnectingView>();
  co_await Runner().OpenViewAsCoroutine(waiting);
  IStoreModel::ReachabilityOperation internet = Model().CheckInternetReachability();
  co_await internet;
  isReachable = internet->IsReachable();
}

void AccountFlow::OpenAboutAccounts(Action back) {
  Open<AccountAboutBundleAccountsView>(
      [back](AccountAboutBundleAccountsView& view) { view.CloseAction = view.PrimaryAction = back; }, back);
}

void AccountFlow::RunParentalLock(const std::string& context, Action pass, Action cancel, bool isForced) {
  auto lock = Factory().CreateCoordinator<ParentalLockCoordinator>(context);
  lock->IsForced = isForced;
  lock->PassAction = std::move(pass);
  lock->CancelAction = std::move(cancel);
  Runner().RunNext(lock);
}

}  // namespace MirelStore
