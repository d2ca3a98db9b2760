#pragma once
// Counts the starts of this installation, and tells of each start and of each stretch in the foreground.
#include "framework/counting/AppLifecycleObserver.h"

namespace MirelAppLifecycle {

class AppLifecycleAnalytics {
 public:
  static constexpr const char *EventAppStart = "App Start", *EventAppExit = "App Exit";
  static constexpr const char *PlayerPrefsAppInstallTimeKey = "appInstallTime",
                              *PlayerPrefsNumberOfLaunchesKey = "numberOfLaunches",
                              *NumberOfLaunchesCountKey = "count";
  static void TrackAppStart();  // once a run
  static int AppInstallTime();  // of the first start, in seconds since 1970
  static int AppLaunchCounter();
  static void SetAppLaunchCounter(int count);
  static void ClearPlayerPrefs();
  static inline bool IsInitialized = false;

 private:
  static void OnWillEnterForeground();
  static void OnDidEnterBackground();
};

}  // namespace MirelAppLifecycle
