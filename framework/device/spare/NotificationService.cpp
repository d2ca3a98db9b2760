/*
 * Keeps the list of planned notifications, stores it as JSON in the preferences and tells the
 * platform what to show or cancel. InitializeService sets the key, loads the list and drops what
 * is past; scheduling and removing then change the list, save it and inform the platform. Times
 * are seconds on the device's local clock, kept as text in each notification. The service also
 * decorates one analytics event with the notification that was fired last.
 */
#include "framework/device/spare/NotificationService.h"

#include <algorithm>
#include <ctime>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;
using MirelUtils::JsonConvert;

namespace MirelNotifications {

// --- One notification

static constexpr const char* kForm = "%Y-%m-%dT%H:%M:%S";

MirelNotification::MirelNotification(const std::string& id, int64_t localSeconds, const std::string& bodyText,
                                     const std::map<std::string, std::string>& extraData)
    : ID(id), IDNumber(HashOf(id)), BodyText(bodyText) {
  std::time_t time = localSeconds;
  std::tm parts{};
  char text[32];
  // The seconds already include the local offset, so they are split up as if they were UTC;
  // localtime_r would add the offset again. 86400 becomes "1970-01-02T00:00:00". That takes 19
  // characters and the closing zero, which fits into 32.
  std::strftime(text, sizeof text, kForm, gmtime_r(&time, &parts));
  ScheduledTimeInvariantString = text;
  // Keys and Values run in parallel: the value of Keys[i] is Values[i]. They must stay equally
  // long, or GetExtraData gives up.
  for (const auto& [key, value] : extraData) {
    Keys.push_back(key);
    Values.push_back(value);
  }
}

void MirelNotification::Fields(FieldVisitor& f) {
  f("ID", ID), f("IDNumber", IDNumber);
  f("BodyText", BodyText), f("ImageFile", ImageFile), f("SoundFile", SoundFile);
  f("m_ScheduledTimeInvariantString", ScheduledTimeInvariantString);
  f("m_Keys", Keys), f("m_Values", Values);
}

int64_t MirelNotification::ScheduledTime() const {
  std::tm parts{};
  // timegm undoes gmtime_r, so the constructor's seconds come back unchanged. A text that doesn't
  // fit the form gives 0, which the service treats as long past.
  return strptime(ScheduledTimeInvariantString.c_str(), kForm, &parts) ? timegm(&parts) : 0;
}

std::map<std::string, std::string> MirelNotification::GetExtraData() const {
  // Without a partner for each key the pairs can't be relied on, so none are returned.
  if (Keys.size() != Values.size()) {
    Log::Error(Format("[MirelNotification] incorrect number of keys ({0}) and values ({1})", Keys.size(),
                      Values.size()));
    return {};
  }
  std::map<std::string, std::string> data;
  // If a key occurs twice, the later value wins.
  for (size_t i = 0; i < Keys.size(); ++i) data[Keys[i]] = Values[i];
  return data;
}

// Units go in turn to the two sums: for "abc", a and c go into the first and b into the second.
// The sums are unsigned, so overflow wraps in a defined way and equal identifiers give equal
// numbers. The result may be negative, and different identifiers can share one.
int MirelNotification::HashOf(const std::string& identifier) {
  uint32_t sums[2] = {352654597, 352654597};
  int next = 0;
  auto add = [&](uint32_t unit) {
    uint32_t& sum = sums[next++ % 2];
    sum = sum * 33 ^ unit;
  };
  // In units of 16 bits, as all who know such numbers count.
  for (char32_t letter : Utf32(identifier)) {
    // A letter beyond 16 bits counts as two units, the high surrogate first. 0x1F600 gives 0xD7C0
    // + 0x7D = 0xD83D, then 0xDC00 + 0x200 = 0xDE00.
    if (letter >= 0x10000) add(0xD7C0 + (letter >> 10));
    add(letter >= 0x10000 ? 0xDC00 + (letter & 0x3FF) : letter);
  }
  return static_cast<int>(sums[0] + sums[1] * 1566083941);
}

// --- All of them

namespace {
class MockPlatform : public INotificationUtilPlatform {
 public:
  void RequestAuthorizationWithOptions() override {
    Log::Info("Request Authorization With Options - Mock Platform");
  }
  void ScheduleNotification(const MirelNotification&) override {}
  void CancelNotification(const MirelNotification&) override {}
};
}  // namespace

INotificationUtilPlatform& NotificationService::Platform() {
  // Made at first use if no platform is set by then.
  if (!m_Platform) m_Platform = std::make_unique<MockPlatform>();
  return *m_Platform;
}

static int64_t LocalNow() {
  int64_t now = Clock::UtcMilliseconds();
  // On the same scale as ScheduledTime, so the two can be compared directly. An offset of 120
  // minutes adds 7200 seconds.
  return now / 1000 + Clock::UtcOffsetMinutes(now) * 60;
}

void NotificationService::InitializeService(const std::string& prefix, const std::string& analyticsEvent) {
  // Set before anything else, since loading and saving both use the key.
  m_PlayerPrefsKey = prefix + ".Notifications.NotificationService";
  m_AnalyticsEvent = analyticsEvent;
  MirelAnalytics::AnalyticsService::RegisterEventInfoDecorator(this);
  try {
    std::string stored = Preferences::GetString(m_PlayerPrefsKey);
    // If parsing throws, the assignment doesn't happen and the list stays as it was. The save at
    // the end of this method then replaces the unreadable text.
    if (!stored.empty()) m_Data = JsonConvert::DeserializeObject<MirelNotificationData>(stored);
  } catch (const std::exception& error) {
    Log::Warning(std::string("The planned notifications can't be read: ") + error.what());
  }
  // Goes to the platform that is set at this moment; one that is set later doesn't get this
  // request.
  Platform().RequestAuthorizationWithOptions();
  RemovePastNotifications();
}

void NotificationService::Save() const {
  Preferences::SetString(m_PlayerPrefsKey, JsonConvert::SerializeObject(m_Data));
  Preferences::Save();
}

void NotificationService::RemovePastNotifications() {
  // The time is taken once, so all are judged by the same moment. One that is due in this very
  // second isn't past yet and stays.
  std::erase_if(m_Data.notifications, [this, now = LocalNow()](const MirelNotification& notification) {
    bool isPast = notification.ScheduledTime() < now;
    // erase_if asks once for each element, so each past notification is cancelled once.
    if (isPast) Platform().CancelNotification(notification);
    return isPast;
  });
  Save();
}
void NotificationService::OnPause(bool paused) {
  // Without a key InitializeService hasn't run yet, and there would be no place to save to.
  if (!paused && !m_PlayerPrefsKey.empty()) RemovePastNotifications();
}

static auto Find(std::vector<MirelNotification>& notifications, const std::string& id) {
  return std::find_if(notifications.begin(), notifications.end(),
                      [&](const MirelNotification& notification) { return notification.ID == id; });
}

void NotificationService::ScheduleNotification(const MirelNotification& notification) {
  if (notification.ScheduledTime() < LocalNow()) return;
  // The one already planned stays as it is; to change its time or text, remove it first and
  // schedule it again.
  if (Find(m_Data.notifications, notification.ID) != m_Data.notifications.end()) return;
  m_Data.notifications.push_back(notification);
  Save();
  Platform().ScheduleNotification(notification);
}

// Erasing shifts the list, so don't call this in a loop over GetCurrentListOfMirelNotifications;
// loop over a copy.
bool NotificationService::RemoveAndCancelNotification(const MirelNotification& notification) {
  Platform().CancelNotification(notification);
  auto found = Find(m_Data.notifications, notification.ID);
  if (found == m_Data.notifications.end()) return false;
  m_Data.notifications.erase(found);
  Save();
  return true;
}

MirelAnalytics::EventInfo NotificationService::DecorateEventInfo(const std::string& eventName,
                                                                 MirelAnalytics::EventInfo eventInfo) {
  // Other events pass unchanged and leave the fired notification waiting for the right one.
  if (eventName != m_AnalyticsEvent || !LastFiredNotification) return eventInfo;
  MirelAnalytics::SetInfo(eventInfo, "Notification Campaign", LastFiredNotification->ID);
  std::map<std::string, std::string> extra = LastFiredNotification->GetExtraData();
  if (auto action = extra.find("Action"); action != extra.end())
    MirelAnalytics::SetInfo(eventInfo, "Notification Action", action->second);
  // Forgotten once reported, so a later event of this name isn't credited to the same
  // notification.
  LastFiredNotification.reset();
  return eventInfo;
}

}  // namespace MirelNotifications
