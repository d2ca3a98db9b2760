/*
 * Hands events, timings and properties on to the registered trackers. Names first pass an optional
 * function that may change them, and the details of an event also pass the decorators in order of
 * priority. SendToAll() then calls one tracker after the other and logs a std::exception instead
 * of letting it out. The two lists and the name functions are static, so the whole program shares
 * them.
 */
#include "framework/base/AnalyticsService.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

using namespace engine;

namespace MirelAnalytics {

void SetInfo(EventInfo& info, const std::string& key, EventValue value) {
  // A known key keeps its place and gets the new value, which keeps keys unique: setting a to 3 in
  // {a: 1, b: 2} gives {a: 3, b: 2}.
  for (auto& [name, old] : info)
    if (name == key) {
      old = std::move(value);
      return;
    }
  info.emplace_back(key, std::move(value));
}

std::string ToText(const EventValue& value) {
  return std::visit(
      [](const auto& v) -> std::string {
        // Chosen for each type at compile time. What FormatValue() doesn't take is treated as a
        // list, so "x" and "y" become "x, y".
        if constexpr (requires { FormatValue(v); })
          return FormatValue(v).ToText();
        else
          return Join(v, ", ");
      },
      value);
}

template <class T>
static void Register(std::vector<T*>& list, T* item, const char* what) {
  // Compares addresses, so two different trackers of the same class can both be registered.
  if (std::find(list.begin(), list.end(), item) == list.end())
    list.push_back(item);
  else
    Log::Warning(
        Format("[MirelCore.Analytics] Could not register {0}, it has already been registered.", what));
}

void AnalyticsService::RegisterTracker(IAnalyticsTracker* tracker) {
  Register(trackers_, tracker, "analytics tracker");
}
void AnalyticsService::RegisterEventInfoDecorator(IAnalyticsEventInfoDecorator* decorator) {
  Register(eventInfoDecorators_, decorator, "analytics event info decorator");
}

EventInfo AnalyticsService::GetDecoratedEventInfo(const std::string& eventName, const EventInfo& eventInfo) {
  std::vector<IAnalyticsEventInfoDecorator*> decorators = eventInfoDecorators_;
  // Sorts a copy and keeps equal priorities in the order of registration: 5, 0, 5 run as second,
  // first, third.
  std::stable_sort(decorators.begin(), decorators.end(), [](auto* a, auto* b) {
    return a->DecorateEventInfoPriority() < b->DecorateEventInfoPriority();
  });
  EventInfo info = eventInfo;
  for (IAnalyticsEventInfoDecorator* decorator : decorators)
    info = decorator->DecorateEventInfo(eventName, std::move(info));
  return info;
}

template <class Send>
static void SendToAll(std::vector<IAnalyticsTracker*> trackers, const Send& send, LogKind kind,
                      const std::string& failed) {
  // Walks a copy of the list, so a tracker may register or take off others during the call without
  // upsetting the loop.
  for (IAnalyticsTracker* tracker : trackers) {
    try {
      send(*tracker);
    } catch (const std::exception& e) {
      Log::Write(kind, kind == LogKind::kError ? failed + ". Exception: " + e.what() : failed);
    }
  }
}

static std::string Decorate(const Delegate<std::string(const std::string&)>& decorate,
                            const std::string& name) {
  return decorate ? decorate(name) : name;
}

void AnalyticsService::TrackEvent(const std::string& eventName, const EventInfo& eventInfo) {
  std::string name = Decorate(DecorateEventNameFunc, eventName);
  // Decorators get the name as the caller gave it; only the trackers see the changed one.
  EventInfo info = GetDecoratedEventInfo(eventName, eventInfo);
  SendToAll(
      trackers_, [&](IAnalyticsTracker& t) { t.TrackEvent(name, info); }, LogKind::kError,
      "[MirelCore.Analytics] Could not track event: " + name);
}

void AnalyticsService::TimeEvent(const std::string& eventName) {
  // Changed the same way as in TrackEvent(), so a tracker can match the timing with its event by
  // name.
  std::string name = Decorate(DecorateEventNameFunc, eventName);
  SendToAll(
      trackers_, [&](IAnalyticsTracker& t) { t.TimeEvent(name); }, LogKind::kError,
      "[MirelCore.Analytics] Could not time event: " + name);
}

void AnalyticsService::SetProperty(const std::string& propertyName, const EventValue& value) {
  std::string name = Decorate(DecoratePropertyNameFunc, propertyName);
  SendToAll(
      trackers_, [&](IAnalyticsTracker& t) { t.SetProperty(name, value); }, LogKind::kWarning,
      Format("[MirelCore.Analytics] Could not set property: {0} = {1}", name, ToText(value)));
}

}  // namespace MirelAnalytics
