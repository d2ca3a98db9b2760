/*
 * Finds the settings that apply to a store variant, and maps platforms to and from their names. A
 * look-up goes from PlatformUtil to the multiplexer, which picks the dictionary of the environment
 * and in it the template of the variant; GetSettings then takes the wanted component from that
 * template's root. The variant manager supplies the active variant. Both are held in function
 * statics, and a link missing along the way gives an empty reference instead of an error, so
 * callers have to test what they get.
 */
#include "framework/delivery/platform/PlatformSettings.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Text.h"
#include "framework/delivery/platform/ProductInfo.h"

using namespace engine;

namespace MirelPlatform {

// Unknown and WindowsPhone have no case and end in the default with an empty string. The symbols
// are spelled out because they don't all follow from the enum names: KindleFireTV becomes
// MIREL_KINDLE_FIRETV, with no underscore before TV.
std::string ToDefineSymbol(Platform platform) {
  switch (platform) {
    case Platform::iOS:
      return "MIREL_IOS";
    case Platform::GooglePlay:
      return "MIREL_GOOGLE_PLAY";
    case Platform::GooglePlayFree:
      return "MIREL_GOOGLE_PLAY_FREE";
    case Platform::Kindle:
      return "MIREL_KINDLE";
    case Platform::KindleFreeTime:
      return "MIREL_KINDLE_FREE_TIME";
    case Platform::WindowsStore:
      return "MIREL_WINDOWS_STORE";
    case Platform::Nabi:
      return "MIREL_NABI";
    case Platform::AmazonTeal:
      return "MIREL_AMAZON_TEAL";
    case Platform::SamsungMilk:
      return "MIREL_SAMSUNG_MILK";
    case Platform::SmartEducation:
      return "MIREL_SMART_EDUCATION";
    case Platform::tvOS:
      return "MIREL_TVOS";
    case Platform::Bemobi:
      return "MIREL_BEMOBI";
    case Platform::Thales:
      return "MIREL_THALES";
    case Platform::PanasonicEx:
      return "MIREL_PANASONIC_EX";
    case Platform::Hatch:
      return "MIREL_HATCH";
    case Platform::KindleFireTV:
      return "MIREL_KINDLE_FIRETV";
    case Platform::Verizon:
      return "MIREL_VERIZON";
    case Platform::MacOS:
      return "MIREL_MACOS";
    default:
      return "";
  }
}

std::string PlatformVariant::ShortName() const {
  // "GooglePlay-Default" splits into "GooglePlay" and "Default", and the second part is the short
  // name. A name without a hyphen has one part only and gives an empty string.
  std::vector<std::string> parts = Split(Name(), '-');
  return parts.size() > 1 ? parts[1] : std::string();
}

Platform PlatformVariant::GetPlatformFromPlatformVariantName(const std::string& name) {
  size_t hyphen = name.find('-');
  if (hyphen == std::string::npos) {
    Log::Error("Platform variant " + name + " does not have a hyphenated name!");
    return MirelPlatform::Platform::Unknown;
  }
  // Only the text before the first hyphen counts. It may be the enum's name or its number:
  // "GooglePlay-Default" and "2-Default" both give GooglePlay.
  std::string first = name.substr(0, hyphen);
  for (const EnumName& platform : NamesOf<MirelPlatform::Platform>())
    if (first == platform.name || first == std::to_string(platform.value))
      return static_cast<MirelPlatform::Platform>(platform.value);
  Log::Error("Platform variant " + name + " does not start with the name of a valid platform!");
  return MirelPlatform::Platform::Unknown;
}

// Loaded on first use, and again while it is missing.
Ref<PlatformVariantManager> PlatformVariantManager::Instance() {
  static Ref<PlatformVariantManager> instance;
  if (!instance) instance = Resources::Load<PlatformVariantManager>("PlatformVariantManager");
  return instance;
}

Ref<PlatformSettingsMultiplexer> PlatformSettingsMultiplexer::Instance() {
  static Ref<PlatformSettingsMultiplexer> instance;
  // A failed load leaves the static empty, so the next call tries again; once found, the same
  // component is returned from then on.
  if (!instance) instance = Resources::Load<PlatformSettingsMultiplexer>("PlatformSettingsMultiplexer");
  return instance;
}

Ref<PlatformSettingsPrefab> PlatformSettingsMultiplexer::GetPrefab(Environment environment,
                                                                   const PlatformVariant* variant) const {
  size_t index = static_cast<size_t>(environment);
  // The environment's number is the index: Production 0, Staging 1, Development 2. Fewer entries
  // than environments is allowed, and the rest then have no templates.
  if (index >= m_Environments.size() || !variant) return {};
  const PlatformSettingsPrefabDictionary& entry = m_Environments[index];
  // Keys and values are parallel lists matched by position. A variant that isn't among the keys
  // gives position == m_Keys.size(), which the next check turns into an empty reference; the check
  // against m_Values covers a value list that is shorter than the keys.
  size_t position = std::find(entry.m_Keys.begin(), entry.m_Keys.end(), variant) - entry.m_Keys.begin();
  return position < entry.m_Keys.size() && position < entry.m_Values.size() ? entry.m_Values[position]
                                                                            : Ref<PlatformSettingsPrefab>();
}

Ref<PlatformVariant> PlatformUtil::ActivePlatformVariant() {
  Ref<PlatformVariantManager> manager = PlatformVariantManager::Instance();
  return manager ? manager->ActivePlatformVariant : Ref<PlatformVariant>();
}

// With no active variant the pointer is null, and GetPrefab answers that with an empty reference,
// so GetSettings needs no check of its own.
Ref<PlatformSettingsPrefab> PlatformUtil::Template(Environment environment, const PlatformVariant* variant) {
  Ref<PlatformSettingsMultiplexer> multiplexer = PlatformSettingsMultiplexer::Instance();
  return multiplexer ? multiplexer->GetPrefab(environment, variant) : Ref<PlatformSettingsPrefab>();
}

std::vector<Platform> PlatformUtil::AllPlatforms() {
  // A delegate that is set replaces the whole list. The fallback takes each named enum value as it
  // comes and doesn't filter out Unknown.
  if (DefineSupportedPlatforms) return DefineSupportedPlatforms();
  std::vector<Platform> all;
  for (const EnumName& platform : NamesOf<Platform>()) all.push_back(static_cast<Platform>(platform.value));
  return all;
}

std::vector<Environment> PlatformUtil::AllEnvironments() {
  return DefineSupportedEnvironments ? DefineSupportedEnvironments()
                                     : std::vector<Environment>{Environment::Production};
}

std::string PlatformUtil::AppendVersion(const std::string& value) {
  Ref<ProductInfo> product = GetSettings<ProductInfo>();
  // With the value "1.4" and build 210 this gives "1.4-210"; without product info the value comes
  // back unchanged.
  return product ? Format("{0}-{1}", value, product->Build) : value;
}

// --- Product info

void ProductInfo::Fields(FieldVisitor& f) {
  f("DisplayName", DisplayName);
  f("AnalyticsName", AnalyticsName);
  f("AppCode", AppCode);
  f("Identifier", Identifier);
  f("ShortIdentifier", ShortIdentifier);
  f("Version", Version);
  f("Build", Build);
  f("PlexaConnectOptions", PlexaConnectOptions);
}

void AndroidProductInfo::Fields(FieldVisitor& f) {
  // The base fields have to be visited here too, or an Android product would lose its names,
  // version and build.
  ProductInfo::Fields(f);
  f("TargetSdkVersion", TargetSdkVersion);
  f("MinSdkVersion", MinSdkVersion);
}

Ref<PlexaConnectOptions> PlexaConnectOptions::Current() {
  Ref<ProductInfo> product = PlatformUtil::GetSettings<ProductInfo>();
  return product ? product->PlexaConnectOptions : Ref<PlexaConnectOptions>();
}

// Overwrites the error in both cases, with an empty text when both fields are filled; the result
// is read off that text.
bool PlexaConnectOptions::IsValid(std::string& error) const {
  error = ProjectId.empty() || ProjectName.empty() ? "cannot be null or empty" : "";
  return error.empty();
}

bool PlexaConnectOptions::Validate() {
  Ref<PlexaConnectOptions> options = Current();
  // This text is logged only when there are no options at all; otherwise IsValid replaces it with
  // its own.
  std::string error = "No Plexa Connect is set";
  if (options && options->IsValid(error)) {
    Log::Info("[PlexaConnectOptions] Project: " + options->ProjectName + " - " + options->ProjectId);
    return true;
  }
  Log::Warning("[PlexaConnectOptions] Validate failed: " + error + ".");
  return false;
}

}  // namespace MirelPlatform
