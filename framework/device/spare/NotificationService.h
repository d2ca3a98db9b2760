#pragma once
// Notifications that the app plans for later. They are kept until their time has passed; the device shows
// them.
#include <map>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "framework/base/AnalyticsService.h"
#include "framework/base/objects/Singleton.h"

namespace MirelNotifications {

struct MirelNotification {
  std::string ID;
  int IDNumber = 0;  // for devices that need a number
  std::string BodyText, ImageFile, SoundFile;
  std::string ScheduledTimeInvariantString;  // local time: "2026-12-24T18:30:00"
  std::vector<std::string> Keys, Values;     // what else belongs to it
  MirelNotification() = default;
  MirelNotification(const std::string& id, int64_t localSeconds, const std::string& bodyText,
                    const std::map<std::string, std::string>& extraData);
  void Fields(engine::FieldVisitor& f);
  int64_t ScheduledTime() const;  // seconds since 1970 on the device's clock; 0 when it can't be read
  std::map<std::string, std::string> GetExtraData() const;
  static int HashOf(const std::string& identifier);
};

// Asks the device. On one that shows none, the log says so.
class INotificationUtilPlatform {
 public:
  virtual ~INotificationUtilPlatform() = default;
  virtual void RequestAuthorizationWithOptions() = 0;
  virtual void ScheduleNotification(const MirelNotification& notification) = 0;
  virtual void CancelNotification(const MirelNotification& notification) = 0;
};

class NotificationService : public MirelCore::Singleton<NotificationService>,
                            public MirelAnalytics::IAnalyticsEventInfoDecorator {
 public:
  static constexpr const char* kObjectName = "[ Notification Service - Singleton ]";
  // First of all. The event says from then on which notification brought the user here.
  void InitializeService(const std::string& playerPrefsPrefix, const std::string& analyticsEvent);
  void SetPlatform(std::unique_ptr<INotificationUtilPlatform> platform) { m_Platform = std::move(platform); }

  // Neither one whose time has passed nor a second one of the same identifier.
  void ScheduleNotification(const MirelNotification& notification);
  // False when it wasn't kept; the device is told to forget it all the same.
  bool RemoveAndCancelNotification(const MirelNotification& notification);
  const std::vector<MirelNotification>& GetCurrentListOfMirelNotifications() const {
    return m_Data.notifications;
  }
  std::unique_ptr<MirelNotification> LastFiredNotification;

  void OnPause(bool paused) override;
  void OnDestroy() override { MirelAnalytics::AnalyticsService::UnregisterEventInfoDecorator(this); }
  int DecorateEventInfoPriority() const override { return 0; }
  MirelAnalytics::EventInfo DecorateEventInfo(const std::string& eventName,
                                              MirelAnalytics::EventInfo eventInfo) override;

 private:
  struct MirelNotificationData {
    std::vector<MirelNotification> notifications;
    void Fields(engine::FieldVisitor& f) { f("notifications", notifications); }
  };
  void RemovePastNotifications();
  void Save() const;
  INotificationUtilPlatform& Platform();
  std::unique_ptr<INotificationUtilPlatform> m_Platform;
  MirelNotificationData m_Data;
  std::string m_PlayerPrefsKey, m_AnalyticsEvent;
};

}  // namespace MirelNotifications
