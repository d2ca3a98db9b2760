/*
 * Holds analytics events back until the platform reports itself available, then hands them over in
 * order of arrival. SendEvent puts each event into s_FirebaseEvents; OnDependenciesChecked sets
 * s_IsReady and empties the queue, and from then on SendEvent empties it at once. Before
 * Initialize has led that far, events only gather. The platform made here posts each event as JSON
 * from a coroutine on a Singleton object.
 */
#include "framework/counting/FirebaseWrapper.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/net/WebRequest.h"
#include "framework/base/objects/Singleton.h"
#include "framework/delivery/platform/PlatformSettings.h"

using namespace engine;

namespace MirelFirebaseBinding {

namespace {

struct Runner : MirelCore::Singleton<Runner> {
  static constexpr const char* kObjectName = "Firebase";
};

// Events go to the settings' address, each by itself and without saying from whom.
class WebFirebasePlatform : public IFirebasePlatform {
 public:
  explicit WebFirebasePlatform(Ref<FirebaseOptions> options) : options_(std::move(options)) {}
  void CheckDependencies(Delegate<void(const std::string&)> answer) override {
    // Refusals are answered from within this call; only "Available" waits for the next frame.
    const bool isThere = options_ && !options_->Address.empty();
    if (!isThere) return answer("UnavailableOther");
    if (!WebRequest::IsSecure(options_->Address)) return answer("UnavailableInvalid");
    Runner::Instance()->StartRoutine(Answer(std::move(answer)));
  }
  std::string CreateApp() override {
    // Needs options_; CheckDependencies gives "Available" only when they are there.
    return "AppId = " + options_->AppId + " ProjectId = " + options_->ProjectId;
  }
  void SetAnalyticsCollectionEnabled(bool enabled) override { isCollecting_ = enabled; }
  void LogEvent(const std::string& name, const MirelAnalytics::EventInfo& parameters) override {
    Ref<Runner> runner = Runner::Instance();
    // An event that is turned away here is gone, as the wrapper has already taken it off its
    // queue.
    if (!isCollecting_ || !runner) return;
    // An event "start" with level = 3 becomes {"name":"start","params":{"level":3}}: numbers stay
    // numbers.
    nlohmann::ordered_json event{{"name", name}, {"params", nlohmann::ordered_json::object()}};
    for (const auto& [key, value] : parameters)
      std::visit([&, to = key](const auto& v) { event["params"][to] = v; }, value);
    runner->StartRoutine(Send(options_->Address, event.dump()));
  }

 private:
  static Routine Answer(Delegate<void(const std::string&)> answer) {
    co_await NextFrame();
    answer("Available");
  }
  // Both strings are taken by value because the coroutine outlives the call that started it. A
  // failed request is logged and not repeated.
  static Routine Send(std::string address, std::string event) {
    auto request = std::make_shared<WebRequest>(address, "POST");
    request->AddHeader("Content-Type", "application/json");
    request->SetBody(std::move(event));
    request->SetTimeout(30);
    request->Send();
    co_await request;
    if (!request->Succeeded()) Log::Warning("[Firebase] An event didn't arrive: " + request->Error());
  }
  Ref<FirebaseOptions> options_;
  bool isCollecting_ = false;
};

}  // namespace

std::unique_ptr<IFirebasePlatform> FirebaseWrapper::PlatformFor(Ref<FirebaseOptions> options) {
  return std::make_unique<WebFirebasePlatform>(std::move(options));
}
IFirebasePlatform& FirebaseWrapper::Platform() {
  if (!s_Platform) s_Platform = PlatformFor(MirelPlatform::PlatformUtil::GetSettings<FirebaseOptions>());
  return *s_Platform;
}
// Drops waiting events and readiness, so Initialize has to run again. After a null platform, the
// next use makes one from the settings.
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
    // Set only after CreateApp has returned: if that throws, events go on queuing.
    s_IsReady = true;
    SendAllQueuedEvents();
  } catch (const std::exception& error) {
    Log::Info(std::string("[Firebase] Could not initialize Firebase, exception: ") + error.what());
  }
}

void FirebaseWrapper::SendEvent(const std::string& eventName, const FirebaseEvent& firebaseEvent) {
  // Queued even when ready, so that a new event can't overtake older ones.
  s_FirebaseEvents.emplace_back(eventName, firebaseEvent);
  if (s_IsReady)
    SendAllQueuedEvents();
  else
    Log::Info("[Firebase] Queuing Custom Event " + eventName);
}

void FirebaseWrapper::SendAllQueuedEvents() {
  // Checked first, so that an empty queue doesn't switch collection on and off for nothing.
  if (s_FirebaseEvents.empty()) return;
  // Off again whatever happens: the service mustn't collect by itself.
  struct Collection {
    Collection() { Platform().SetAnalyticsCollectionEnabled(true); }
    ~Collection() { Platform().SetAnalyticsCollectionEnabled(false); }
  } collection;
  while (!s_FirebaseEvents.empty()) {
    // Taken off the queue before it is logged: if LogEvent throws, this event isn't sent twice.
    auto [name, event] = std::move(s_FirebaseEvents.front());
    s_FirebaseEvents.pop_front();
    LogEvent(name, event);
  }
}
void FirebaseWrapper::LogEvent(const std::string& eventName, const FirebaseEvent& firebaseEvent) {
  Platform().LogEvent(eventName, firebaseEvent.Parameters());
  // "Complete" means handed to the platform; the request may still be under way.
  Log::Info("[Firebase] Sending Custom Event " + eventName + " Complete");
}

}  // namespace MirelFirebaseBinding
