#include "framework/counting/AppLifecycleAnalytics.h"

#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "framework/base/AnalyticsService.h"

using namespace engine;
using MirelAnalytics::AnalyticsService;

namespace MirelAppLifecycle {

void AppLifecycleAnalytics::TrackAppStart() {
  if (IsInitialized) return;
  IsInitialized = true;
  Ref<AppLifecycleObserver> observer = AppLifecycleObserver::Instance();
  observer->OnWillEnterForeground.Add(&OnWillEnterForeground);
  observer->OnDidEnterBackground.Add(&OnDidEnterBackground);
  AppInstallTime();
  SetAppLaunchCounter(AppLaunchCounter() + 1);
  AnalyticsService::TrackEvent(EventAppStart, {{NumberOfLaunchesCountKey, int64_t{AppLaunchCounter()}}});
  AnalyticsService::TimeEvent(EventAppExit);
}
void AppLifecycleAnalytics::OnWillEnterForeground() { AnalyticsService::TimeEvent(EventAppExit); }
void AppLifecycleAnalytics::OnDidEnterBackground() { AnalyticsService::TrackEvent(EventAppExit); }

int AppLifecycleAnalytics::AppInstallTime() {
  int time = Preferences::GetInt(PlayerPrefsAppInstallTimeKey);
  if (time != 0) return time;
  time = static_cast<int>(Clock::UtcMilliseconds() / 1000);
  Preferences::SetInt(PlayerPrefsAppInstallTimeKey, time);
  return time;
}
int AppLifecycleAnalytics::AppLaunchCounter() { return Preferences::GetInt(PlayerPrefsNumberOfLaunchesKey); }
void AppLifecycleAnalytics::SetAppLaunchCounter(int count) {
  Preferences::SetInt(PlayerPrefsNumberOfLaunchesKey, count);
  Preferences::Save();
}
void AppLifecycleAnalytics::ClearPlayerPrefs() {
  Preferences::Delete(PlayerPrefsNumberOfLaunchesKey);
  Preferences::Delete(PlayerPrefsAppInstallTimeKey);
}

}  // namespace MirelAppLifecycle
