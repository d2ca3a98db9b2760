#include "framework/counting/AppsFlyerWrapper.h"

#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "engine/scene/World.h"
#include "framework/base/AnalyticsService.h"
#include "framework/counting/ShareInviteUrl.h"

using namespace engine;
using MirelAnalytics::AnalyticsService;

namespace MirelAppsFlyerBinding {

namespace {

constexpr const char *kHasReceived = "Tumbleton.AppsFlyer.HasReceivedConversionData",
                     *kJson = "Tumbleton.AppsFlyer.ConversionDataJson";

// Nobody is asked on this kind of device: after a second the answer is that nothing is known.
class AppsFlyerMockPlatform : public IAppsFlyerPlatform {
 public:
  void Initialize(const std::string&, const std::string&, Ref<AppsFlyerListener> listener) override {
    listener->StartRoutine(Answer(listener));
  }
  void EnableCoppaCompliance() override {}
  void SendEvent(const std::string&, const std::map<std::string, std::string>&) override {}

 private:
  static Routine Answer(Ref<AppsFlyerListener> listener) {
    co_await Seconds(1);
    if (listener) listener->OnConversionDataReceivedSuccess("{}");
  }
};

}  // namespace

void AppsFlyerWrapper::SetPlatform(std::unique_ptr<IAppsFlyerPlatform> platform) {
  if (s_Listener) Destroy(&s_Listener->Owner());
  s_Listener = nullptr;
  s_Platform = std::move(platform);
  s_RequestInProgress = false;
}

bool AppsFlyerWrapper::HasCachedConversionData() { return Preferences::Has(kHasReceived); }
std::unique_ptr<ConversionData> AppsFlyerWrapper::LoadCachedConversionData() {
  if (!HasCachedConversionData()) return nullptr;
  return std::make_unique<ConversionData>(Preferences::GetString(kJson, "{}"));
}

void AppsFlyerWrapper::LoadConversionData() {
  if (s_RequestInProgress || !s_Data) return;
  s_RequestInProgress = true;
  if (!s_Listener) {
    Ref<SceneObject> object = SceneObject::Create("AppsFlyerTrackerCallbacks");
    World::KeepForever(*object);
    s_Listener = object->Add<AppsFlyerListener>();
    s_Listener->OnConversionDataReceivedSuccess = &OnSuccess;
    s_Listener->OnConversionDataReceivedFailed = &OnFailure;
    if (!s_Platform) s_Platform = std::make_unique<AppsFlyerMockPlatform>();
    s_Platform->Initialize(s_Data->AndroidApiKey, s_Data->AndroidAppId, s_Listener);
    MirelShareInvite::ShareInviteUrlAndroidPlatform::UseSettings();
  }
  s_CoppaTimer.Stop();
  s_CoppaTimer = s_Listener->StartRoutine(CoppaTimer());
}

// Nobody listens before the first request has started the service.
void AppsFlyerWrapper::SendEvent(const std::string& eventName,
                                 const std::map<std::string, std::string>& values) {
  if (s_Listener) s_Platform->SendEvent(eventName, values);
}

void AppsFlyerWrapper::EndRequest() {
  s_Listener->OnConversionDataReceivedSuccess = {};
  s_Listener->OnConversionDataReceivedFailed = {};
  s_Platform->EnableCoppaCompliance();
  s_RequestInProgress = false;
}

void AppsFlyerWrapper::Report(const std::string& json) {
  bool isFirst = !HasCachedConversionData();
  Preferences::SetInt(kHasReceived, 1);
  Preferences::Save();
  EndRequest();
  OnConversionDataReceived(isFirst, ConversionData(json));
}

void AppsFlyerWrapper::OnSuccess(const std::string& json) {
  AnalyticsService::TrackEvent("AppsFlyer Raw Data", {{"AppsFlyer-Json", json}});
  s_CoppaTimer.Stop();
  Preferences::SetString(kJson, json);
  Report(json);
}
// The timer goes on, and reports the empty answer.
void AppsFlyerWrapper::OnFailure(const std::string& error) {
  EndRequest();
  OnConversionDataError(error);
}
Routine AppsFlyerWrapper::CoppaTimer() {
  co_await Seconds(kCoppaDelay);
  Report("{}");
}

// --- To analytics

static MirelAnalytics::EventInfo AttributionOf(const ConversionData& data) {
  const ConversionDataJson& json = data.Json();
  const std::pair<const char*, const std::string*> all[] = {
      {"AppsFlyer-ClickTime", &json.click_time},     {"AppsFlyer-Status", &json.af_status},
      {"AppsFlyer-ClickId", &json.clickid},          {"AppsFlyer-CostCents", &json.cost_cents_usd},
      {"AppsFlyer-InstallTime", &json.install_time}, {"AppsFlyer-Campaign", &json.campaign},
      {"AppsFlyer-MediaSource", &json.media_source}, {"AppsFlyer-OriginalCost", &json.orig_cost},
      {"AppsFlyer-RedirectUrl", &json.af_r}};
  MirelAnalytics::EventInfo info;
  for (const auto& [name, value] : all)
    if (!value->empty()) info.emplace_back(name, *value);
  return info;
}
static void SetSuperProperties(const ConversionData& data) {
  if (data.IsOrganicInstall()) return;
  for (const auto& [name, value] : AttributionOf(data)) AnalyticsService::SetProperty(name, value);
}

void AppsFlyerAnalyticsBridge::Initialize(const ConversionData* cachedConversionData) {
  AppsFlyerWrapper::OnConversionDataReceived.Add(&TrackConversionEvent);
  if (cachedConversionData) SetSuperProperties(*cachedConversionData);
}
void AppsFlyerAnalyticsBridge::TrackConversionEvent(bool isFirstDataResponse, const ConversionData& data) {
  AppsFlyerWrapper::OnConversionDataReceived.Remove(&TrackConversionEvent);
  if (data.IsOrganicInstall()) return;
  if (isFirstDataResponse) AnalyticsService::TrackEvent("AppsFlyer Attribution", AttributionOf(data));
  SetSuperProperties(data);
}

void AppsFlyerAnalyticsBridge::TrackCustomEvent(const std::string& eventName,
                                                const MirelAnalytics::EventInfo& eventParameters,
                                                bool sendAnalyticEvent) {
  std::map<std::string, std::string> values;
  for (const auto& [name, value] : eventParameters) values[name] = MirelAnalytics::ToText(value);
  AppsFlyerWrapper::SendEvent(eventName, values);
  if (sendAnalyticEvent) AnalyticsService::TrackEvent(eventName, eventParameters);
}

void AppsFlyerController::Initialize(const std::string& iosApiKey, const std::string& iosAppId,
                                     const std::string& androidApiKey, const std::string& androidAppId) {
  AppsFlyerWrapper::SetAPIKeys({iosApiKey, iosAppId, androidApiKey, androidAppId});
  AppsFlyerAnalyticsBridge::Initialize(AppsFlyerWrapper::LoadCachedConversionData().get());
}

}  // namespace MirelAppsFlyerBinding
