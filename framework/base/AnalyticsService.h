#pragma once
// The one place through which everybody reports events. It knows no service that takes them: trackers do.
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/Event.h"

namespace MirelAnalytics {

using EventValue = std::variant<std::string, int64_t, double, bool, std::vector<std::string>>;
using EventInfo = std::vector<std::pair<std::string, EventValue>>;  // in order; keys occur once
void SetInfo(EventInfo& info, const std::string& key, EventValue value);
std::string ToText(const EventValue& value);

class IAnalyticsTracker {
 public:
  virtual ~IAnalyticsTracker() = default;
  virtual void TrackEvent(const std::string& eventName, const EventInfo& eventInfo) = 0;
  virtual void TimeEvent(const std::string& eventName) = 0;
  virtual void SetProperty(const std::string& propertyName, const EventValue& value) = 0;
};

// Adds details to events before the trackers see them.
class IAnalyticsEventInfoDecorator {
 public:
  virtual ~IAnalyticsEventInfoDecorator() = default;
  virtual int DecorateEventInfoPriority() const = 0;  // lower ones first
  virtual EventInfo DecorateEventInfo(const std::string& eventName, EventInfo eventInfo) = 0;
};

// Trackers and decorators live for the whole run, or take themselves off.
class AnalyticsService {
 public:
  static inline engine::Delegate<std::string(const std::string&)> DecorateEventNameFunc,
      DecoratePropertyNameFunc;

  static void RegisterTracker(IAnalyticsTracker* tracker);
  static void UnregisterTracker(IAnalyticsTracker* tracker) { std::erase(trackers_, tracker); }
  static void RegisterEventInfoDecorator(IAnalyticsEventInfoDecorator* decorator);
  static void UnregisterEventInfoDecorator(IAnalyticsEventInfoDecorator* decorator) {
    std::erase(eventInfoDecorators_, decorator);
  }

  // A tracker that fails keeps neither the next tracker nor the caller from going on.
  static void TrackEvent(const std::string& eventName, const EventInfo& eventInfo = {});
  static void TimeEvent(const std::string& eventName);
  static void SetProperty(const std::string& propertyName, const EventValue& value);
  static EventInfo GetDecoratedEventInfo(const std::string& eventName, const EventInfo& eventInfo);

 private:
  static inline std::vector<IAnalyticsTracker*> trackers_;
  static inline std::vector<IAnalyticsEventInfoDecorator*> eventInfoDecorators_;
};

}  // namespace MirelAnalytics
