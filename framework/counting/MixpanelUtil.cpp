/*
 * Keeps one platform object for the whole program, made by Initialize when the settings' mode
 * allows it and removed by Shutdown. Initialize collects facts about device and product in
 * superProperties_ and registers them; SetProperty changes that same collection and registers it
 * again. Without a platform the calls that report or change something do nothing, while MixpanelId
 * logs an error and returns an empty text.
 */
#include "framework/counting/MixpanelUtil.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/platform/ProductInfo.h"
#include "framework/device/DeviceUtil.h"

using namespace engine;
using MirelAnalytics::EventValue;
using MirelAnalytics::ToText;
using MirelDeviceInfo::DeviceUtil;
using MirelPlatform::PlatformUtil;

namespace MirelMixpanelBinding {

AnalyticsMode MixpanelAnalyticsOptions::Mode() {
  Ref<MixpanelAnalyticsOptions> options = PlatformUtil::GetSettings<MixpanelAnalyticsOptions>();
  // Settings without this component mean Disabled, whatever default the component itself has.
  return options ? options->m_Mode : AnalyticsMode::Disabled;
}

const char* MixpanelUtil::MixpanelToken() {
  switch (MixpanelAnalyticsOptions::Mode()) {
    case AnalyticsMode::Production:
      return MixpanelConstants::TokenRelease;
    case AnalyticsMode::Development:
      return MixpanelConstants::TokenDebug;
    default:
      // Must not reach the platform's constructor, which makes a std::string of it; Initialize
      // asks IsEnabled first.
      return nullptr;
  }
}

void MixpanelUtil::Initialize() {
  // A second call while the platform exists changes nothing, so the properties aren't collected
  // again either.
  if (!IsEnabled() || platform_) return;
  Log::Info("[Mixpanel] Initializing Mixpanel...");
  // If VendorId is empty, the platform falls back on the id it keeps in the preferences. The false
  // turns off its own logging; the calls are logged here.
  platform_ = std::make_unique<DefaultMixpanelPlatform>(MixpanelToken(),
                                                        DeviceUtil::DeviceInfoPlatform().VendorId(), false);
  // Needs platform_ to be there already, since it ends by registering with it.
  BuildSuperProperties();
  std::string lines;
  for (const auto& [key, value] : superProperties_) lines += Format("MIREL: {0} = {1}\n", key, ToText(value));
  Log::Info(lines);
}
void MixpanelUtil::Shutdown() {
  // Initialize would return at once if the old platform stayed.
  platform_.reset();
  superProperties_.clear();
}

// Taken once: they don't follow what changes during the run.
void MixpanelUtil::BuildSuperProperties() {
  const MirelDeviceInfo::IDeviceInfoPlatform& device = DeviceUtil::DeviceInfoPlatform();
  Ref<MirelPlatform::ProductInfo> product = PlatformUtil::GetSettings<MirelPlatform::ProductInfo>();
  auto add = [](const char* key, EventValue value) { SetInfo(superProperties_, key, std::move(value)); };
  // The two names are joined without a blank: "Pip" and a platform called "X" give "PipX".
  add("App Name", product ? product->AnalyticsName + NameOf(PlatformUtil::ActivePlatform) : "Unknown");
  add("App Id", device.BundleId());
  add("Url Scheme", device.UrlScheme());
  add("Internet Connection Type", DeviceUtil::InternetConnectionType());
  add("Language Code", device.Language());
  add("Locale", device.Locale());
  add("Platform", NameOf(DeviceUtil::Platform));
  add("Device Country Code", device.Region());
  for (const auto& [feature, value] : DeviceUtil::PlatformFeatures()) add(feature.c_str(), value);
  // Naming the type settles which alternative EventValue takes, a double here and int64_t for the
  // pixel sizes. The braces refuse a narrowing conversion.
  add("Screen Density", double{DeviceUtil::ScreenDensity()});
  add("Screen Orientation", NameOf(Screen::Orientation()));
  add("Screen Height px", int64_t{Screen::Height()});
  add("Screen Width px", int64_t{Screen::Width()});
  add("Timezone", device.TimeZone());
  add("Bundle Version", device.BundleVersion());
  add("Bundle Version Code", device.BundleVersionCode());
  add("Mirel App Version", DeviceUtil::GetMajorMinorAppVersion());

  std::vector<std::string> installed;
  for (const DeviceUtil::App& app :
       device.CheckAppsAvailability({{"com.mirelmirel.Lessonry.googleplay", "Mirel Pip Lessonry"},
                                     {"com.mirelmirel.Tumbleton.googleplay", "Mirel Pip Tumbleton"},
                                     {"com.vornataddle.vornadailyrealm", "Vorna Daily Realm"}}))
    if (app.Installed) installed.push_back(app.Name);
  // Added even when none was found, so the property is then an empty list and not absent.
  add("Installed Apps", installed);
  // Registered once, after the last entry, because each registration hands over the full set.
  platform_->RegisterSuperProperties(superProperties_);
}

std::string MixpanelUtil::MixpanelId() {
  if (platform_) return platform_->MixpanelId();
  Log::Error("[Mixpanel] Error: Mixpanel has not been initialized properly.");
  return {};
}

// "{ count = 1, name = x }"
static std::string Written(const EventInfo& info) {
  std::vector<std::string> parts;
  for (const auto& [key, value] : info) parts.push_back(key + " = " + ToText(value));
  return parts.empty() ? "{}" : "{ " + Join(parts, ", ") + " }";
}

void MixpanelUtil::TrackEvent(const std::string& eventName, const EventInfo& properties) {
  // Without a platform the event isn't logged either.
  if (!platform_) return;
  Log::Info("[Mixpanel.TrackEvent] eventName = " + eventName + ", eventInfo = " + Written(properties));
  platform_->TrackEvent(eventName, properties);
}
// Goes before TrackEvent with exactly the same name: TimeEvent("Load"), then TrackEvent("Load"),
// sends the seconds between them.
void MixpanelUtil::TimeEvent(const std::string& eventName) {
  if (!platform_) return;
  Log::Info("[Mixpanel.TimeEvent] eventName = " + eventName);
  platform_->TimeEvent(eventName);
}
void MixpanelUtil::SetAlias(const std::string& alias, const std::string& original) {
  // DefaultMixpanelPlatform doesn't override this or the three calls below, so with it they end in
  // the interface's empty bodies.
  if (platform_) platform_->SetAlias(alias, original);
}
void MixpanelUtil::ArchiveEvents() {
  if (platform_) platform_->ArchiveEvents();
}
void MixpanelUtil::EnableDebugMode() {
  if (platform_) platform_->EnableDebugMode();
}
void MixpanelUtil::DisableDebugMode() {
  if (platform_) platform_->DisableDebugMode();
}

void MixpanelUtil::SetProperty(const std::string& key, const EventValue& value) {
  if (!platform_) return;
  // The platform replaces its set at each registration. Passing the new pair alone would lose the
  // others, so it is entered here first and everything is sent along.
  SetInfo(superProperties_, key, value);
  Log::Info(Format("[Mixpanel.SetProperty] key = {0}, value = {1}", key, ToText(value)));
  platform_->RegisterSuperProperties(superProperties_);
}

}  // namespace MirelMixpanelBinding
