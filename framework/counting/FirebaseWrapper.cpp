#include "framework/counting/FirebaseWrapper.h"

#include "engine/core/Log.h"

using namespace engine;

namespace MirelFirebaseBinding {

namespace {

// There is no such service on this kind of device: nothing leaves it.
class LogFirebasePlatform : public IFirebasePlatform {
 public:
  void CheckDependencies(Delegate<void(const std::string&)> answer) override { answer("UnavailableOther"); }
  std::string CreateApp() override { return {}; }
  void SetAnalyticsCollectionEnabled(bool) override {}
  void LogEvent(const std::string&, const MirelAnalytics::EventInfo&) override {}
};

}  // namespace

IFirebasePlatform& FirebaseWrapper::Platform() {
  if (!s_Platform) s_Platform = std::make_unique<LogFirebasePlatform>();
  return *s_Platform;
}
void FirebaseWrapper::SetPlatform(std::unique_ptr<IFirebasePlatform> platform) {
  s_Platform = std::move(platform);
  s_FirebaseEvents.clear();
  s_IsReady = false;
}

void FirebaseWrapper::Initialize() {
  Log::Info("[Firebase] Initializing Firebase SDK");
  Platform().CheckDependencies(&OnDependenciesChecked);
}

void FirebaseWrapper::OnDependenciesChecked(const std::string& status) {
  if (status != "Available") return Log::Info("[Firebase] Dependencies are not ready: " + status);
  Log::Info("[Firebase] Dependencies are ready");
  try {
    Log::Info("[Firebase] App.Options: " + Platform().CreateApp());
    s_IsReady = true;
    SendAllQueuedEvents();
  } catch (const std::exception& error) {
    Log::Info(std::string("[Firebase] Could not initialize Firebase, exception: ") + error.what());
  }
}

void FirebaseWrapper::SendEvent(const std::string& eventName, const FirebaseEvent& firebaseEvent) {
  s_FirebaseEvents.emplace_back(eventName, firebaseEvent);
  if (s_IsReady)
    SendAllQueuedEvents();
  else
    Log::Info("[Firebase] Queuing Custom Event " + eventName);
}

void FirebaseWrapper::SendAllQueuedEvents() {
  if (s_FirebaseEvents.empty()) return;
  // Off again whatever happens: the service mustn't collect by itself.
  struct Collection {
    Collection() { Platform().SetAnalyticsCollectionEnabled(true); }
    ~Collection() { Platform().SetAnalyticsCollectionEnabled(false); }
  } collection;
  while (!s_FirebaseEvents.empty()) {
    auto [name, event] = std::move(s_FirebaseEvents.front());
    s_FirebaseEvents.pop_front();
    LogEvent(name, event);
  }
}
void FirebaseWrapper::LogEvent(const std::string& eventName, const FirebaseEvent& firebaseEvent) {
  Platform().LogEvent(eventName, firebaseEvent.Parameters());
  Log::Info("[Firebase] Sending Custom Event " + eventName + " Complete");
}

}  // namespace MirelFirebaseBinding
