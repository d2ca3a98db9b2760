/*
 * Passes badge calls on to one shared platform object, and falls back to a mock that does nothing
 * when none has been set. Analytics events go through DecorateEventInfo, which lets the platform
 * add to the exit event and returns others as they came. EventAppExit has to be set for that;
 * while it is empty, every event passed in logs a warning.
 */
#include "framework/device/spare/BadgeNotification.h"

#include "engine/core/Log.h"

using namespace engine;
using MirelAnalytics::EventInfo;

namespace MirelNotifications {

namespace {
class MockBadgePlatform : public IBadgeNotificationPlatform {
 public:
  MockBadgePlatform() { Log::Info("Badge Notification - Mock Platform"); }
  void RegisterForBadgeNotifications() override {}
  void ScheduleBadgeNotification(int, int64_t) override {}
  void OnApplicationPause(bool) override {}
  void OnDestroy() override {}
  int DecorateEventInfoPriority() const override { return 0; }
  EventInfo DecorateEventInfo(const std::string&, EventInfo eventInfo) override { return eventInfo; }
};
}  // namespace

// Replaces and destroys the former platform. After a null one, the next use creates the mock.
void BadgeNotification::SetPlatform(std::unique_ptr<IBadgeNotificationPlatform> platform) {
  s_Platform = std::move(platform);
}

IBadgeNotificationPlatform& BadgeNotification::Platform() {
  // Made at first use, so a platform that is set before any other call keeps the mock and its log
  // line from appearing.
  if (!s_Platform) s_Platform = std::make_unique<MockBadgePlatform>();
  return *s_Platform;
}

EventInfo BadgeNotification::DecorateEventInfo(const std::string& eventName, EventInfo eventInfo) {
  if (EventAppExit.empty())
    Log::Warning(
        "[Badge Notification] Unable to track Analytic event AppExit because BadgeNotification.EventAppExit "
        "was never set.");
  else if (eventName == EventAppExit)
    return Platform().DecorateEventInfo(eventName, std::move(eventInfo));
  return eventInfo;
}

}  // namespace MirelNotifications
