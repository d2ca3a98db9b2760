#pragma once
// The number on the app's icon.
#include <memory>
#include <string>

#include "framework/base/AnalyticsService.h"

namespace MirelNotifications {

class IBadgeNotificationPlatform : public MirelAnalytics::IAnalyticsEventInfoDecorator {
 public:
  virtual void RegisterForBadgeNotifications() = 0;
  virtual void ScheduleBadgeNotification(int number, int64_t localSeconds) = 0;
  virtual void OnApplicationPause(bool isPaused) = 0;
  virtual void OnDestroy() = 0;
};

// Hands everything to the device. Desktops have no such numbers: the log says so once.
class BadgeNotification {
 public:
  static constexpr const char *DaysSinceBadgeShown = "Days Since Badge Shown",
                              *BadgeReceived = "Badge Received", *BadgeInstances = "Badge Instances";
  // The event that tells of badges: the one that is sent when the app is left.
  static inline std::string EventAppExit;

  static void SetPlatform(std::unique_ptr<IBadgeNotificationPlatform> platform);
  static void RegisterForBadgeNotifications() { Platform().RegisterForBadgeNotifications(); }
  static void ScheduleBadgeNotification(int number, int64_t localSeconds) {
    Platform().ScheduleBadgeNotification(number, localSeconds);
  }
  static void OnApplicationPause(bool isPaused) { Platform().OnApplicationPause(isPaused); }
  static void OnDestroy() { Platform().OnDestroy(); }
  static int DecorateEventInfoPriority() { return Platform().DecorateEventInfoPriority(); }
  static MirelAnalytics::EventInfo DecorateEventInfo(const std::string& eventName,
                                                     MirelAnalytics::EventInfo eventInfo);

 private:
  static IBadgeNotificationPlatform& Platform();
  static inline std::unique_ptr<IBadgeNotificationPlatform> s_Platform;
};

}  // namespace MirelNotifications
