#include "framework/mirelstore/account/AccountModel.h"

#include "engine/device/Preferences.h"
#include "framework/mirelstore/prefs/PlayerPrefsUtil.h"
#include "framework/mirelstore/services/CoroutineRunner.h"

using namespace engine;

namespace MirelStore {

static std::string AccountKey(const char* name) {
  return PlayerPrefsUtil::AppendPlayerPrefsPrefix(std::string("{0}.Store.IAccountModel.") + name);
}

bool IAccountModel::ShouldDisplayGetStarted() const {
  return Preferences::GetInt(AccountKey("ShouldDisplayGetStarted")) != 0;
}
void IAccountModel::SetShouldDisplayGetStarted(bool should) {
  Preferences::SetInt(AccountKey("ShouldDisplayGetStarted"), should);
}

void IAccountModel::FetchData(Action onComplete) {
  if (Ref<CoroutineRunner> runner = CoroutineRunner::Instance())
    runner->StartRoutine(FetchDataAsync(std::move(onComplete)));
}

Routine AccountModel::FetchDataAsync(Action onComplete) {
  OnAccountDataUpdated();
  onComplete();
  co_return;
}

}  // namespace MirelStore
