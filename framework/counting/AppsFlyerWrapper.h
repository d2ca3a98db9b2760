#pragma once
// Asks once a run where this installation came from. As soon as the answer is there, and after a minute at
// the latest, the service is told to forget who asked.
#include <memory>

#include "engine/scene/Component.h"
#include "framework/base/AnalyticsService.h"
#include "framework/counting/ConversionData.h"

namespace MirelAppsFlyerBinding {

struct AppsFlyerData {
  std::string IosApiKey, IosAppId, AndroidApiKey, AndroidAppId;
};

// Takes the answers of the service's library.
class AppsFlyerListener : public engine::Component {
 public:
  engine::Delegate<void(const std::string&)> OnConversionDataReceivedSuccess, OnConversionDataReceivedFailed;
  engine::Event<bool, const std::string&> OnInviteLinkGenerated;
};

class IAppsFlyerPlatform {
 public:
  virtual ~IAppsFlyerPlatform() = default;
  virtual void Initialize(const std::string& apiKey, const std::string& appId,
                          engine::Ref<AppsFlyerListener> listener) = 0;
  virtual void EnableCoppaCompliance() = 0;
  virtual void SendEvent(const std::string& eventName, const std::map<std::string, std::string>& values) = 0;
};

class AppsFlyerWrapper {
 public:
  static constexpr float kCoppaDelay = 60;
  static inline engine::Event<bool, const ConversionData&>
      OnConversionDataReceived;  // whether it is the first
  static inline engine::Event<const std::string&> OnConversionDataError;

  static void SetAPIKeys(AppsFlyerData data) { s_Data = std::make_unique<AppsFlyerData>(std::move(data)); }
  static void SetPlatform(std::unique_ptr<IAppsFlyerPlatform> platform);  // starts anew
  static bool HasCachedConversionData();
  static std::unique_ptr<ConversionData> LoadCachedConversionData();  // none before the first answer
  static void LoadConversionData();
  static void SendEvent(const std::string& eventName, const std::map<std::string, std::string>& values);
  static bool RequestInProgress() { return s_RequestInProgress; }
  static engine::Ref<AppsFlyerListener> SDKListener() { return s_Listener; }

 private:
  static void OnSuccess(const std::string& json);
  static void OnFailure(const std::string& error);
  static engine::Routine CoppaTimer();
  static void EndRequest();
  static void Report(const std::string& json);
  static inline std::unique_ptr<AppsFlyerData> s_Data;
  static inline std::unique_ptr<IAppsFlyerPlatform> s_Platform;
  static inline engine::Ref<AppsFlyerListener> s_Listener;
  static inline engine::Routine s_CoppaTimer;
  static inline bool s_RequestInProgress = false;
};

// Tells analytics of campaigns. Whoever found the app by themselves isn't mentioned.
class AppsFlyerAnalyticsBridge {
 public:
  static void Initialize(const ConversionData* cachedConversionData);
  // To the attribution service, and if wanted to analytics too.
  static void TrackCustomEvent(const std::string& eventName, const MirelAnalytics::EventInfo& eventParameters,
                               bool sendAnalyticEvent);

 private:
  static void TrackConversionEvent(bool isFirstDataResponse, const ConversionData& data);
};

class AppsFlyerController {
 public:
  static void Initialize(const std::string& iosApiKey, const std::string& iosAppId,
                         const std::string& androidApiKey, const std::string& androidAppId);
};

}  // namespace MirelAppsFlyerBinding
