#pragma once
// For a feature that reminds of itself: it lists its notifications, and finds those that an earlier run has
// planned.
#include <algorithm>
#include <memory>

#include "framework/device/spare/NotificationService.h"

namespace MirelNotifications {

template <class T>
class INotification {
 public:
  virtual ~INotification() = default;
  virtual bool OnFireNotificationCheck(T arg) = 0;
  virtual MirelNotification GetNotification() = 0;
  virtual std::string GetUniqueID() const = 0;  // of the notification that it makes
};

template <class T>
class NotificationSchedulerBase : public engine::Component {
 public:
  void OnStart() override { OnInitialize(); }

 protected:
  virtual void OnInitialize() {
    for (const MirelNotification& stored :
         NotificationService::Instance()->GetCurrentListOfMirelNotifications())
      if (std::any_of(Notifications.begin(), Notifications.end(),
                      [&](const auto& own) { return own->GetUniqueID() == stored.ID; }))
        ScheduledNotifications.push_back(stored);
  }

  void RemovePreviouslyScheduledNotifications() {
    for (; !ScheduledNotifications.empty(); ScheduledNotifications.pop_back())
      NotificationService::Instance()->RemoveAndCancelNotification(ScheduledNotifications.back());
  }

  std::vector<std::unique_ptr<INotification<T>>> Notifications;
  std::vector<MirelNotification> ScheduledNotifications;
};

}  // namespace MirelNotifications
