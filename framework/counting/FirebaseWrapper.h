#pragma once
// A second analytics service. Events wait until it is ready, and it collects only while they are handed over.
#include <deque>
#include <memory>
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "framework/base/AnalyticsService.h"

namespace MirelFirebaseBinding {

// On the platform's settings template. Without it, or without an address, the service never gets ready:
//   FirebaseOptions: {address: "https://events.example.com/events", appId: vornalet, projectId: example}
class FirebaseOptions : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("Address", Address), f("AppId", AppId), f("ProjectId", ProjectId);
  }
  std::string Address, AppId, ProjectId;
};

class FirebaseEvent {
 public:
  void AddParameter(const std::string& parameterName, MirelAnalytics::EventValue parameterValue) {
    m_Parameters.emplace_back(parameterName, std::move(parameterValue));
  }
  const MirelAnalytics::EventInfo& Parameters() const { return m_Parameters; }

 private:
  MirelAnalytics::EventInfo m_Parameters;
};

// The service's own library.
class IFirebasePlatform {
 public:
  virtual ~IFirebasePlatform() = default;
  // Answers later with "Available", or with what is missing.
  virtual void CheckDependencies(engine::Delegate<void(const std::string&)> answer) = 0;
  virtual std::string CreateApp() = 0;  // what the log says of it; throws when it can't
  virtual void SetAnalyticsCollectionEnabled(bool enabled) = 0;
  virtual void LogEvent(const std::string& eventName, const MirelAnalytics::EventInfo& parameters) = 0;
};

class FirebaseWrapper {
 public:
  static void Initialize();
  static void SendEvent(const std::string& eventName, const FirebaseEvent& firebaseEvent);
  static bool IsFirebaseReady() { return s_IsReady; }
  static void SetPlatform(std::unique_ptr<IFirebasePlatform> platform);  // starts anew
  static std::unique_ptr<IFirebasePlatform> PlatformFor(engine::Ref<FirebaseOptions> options);

 private:
  static IFirebasePlatform& Platform();
  static void OnDependenciesChecked(const std::string& status);
  static void LogEvent(const std::string& eventName, const FirebaseEvent& firebaseEvent);
  static void SendAllQueuedEvents();
  static inline std::unique_ptr<IFirebasePlatform> s_Platform;
  static inline std::deque<std::pair<std::string, FirebaseEvent>> s_FirebaseEvents;
  static inline bool s_IsReady = false;
};

}  // namespace MirelFirebaseBinding
