/*
 * Looks up the configured data about the apps: names, product lines, store addresses and an entry
 * for each platform. The list finds an app by name or product line, and the app then picks the
 * entry for the active platform. Lookups return pointers into the stored vectors, so these must
 * not change while a pointer is in use. What is missing comes back as null, an empty value or
 * Unknown, in some cases with a warning in the log.
 */
#include "framework/parents/promo/otherapps/StoreBundlesAppsPrefs.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/device/otherapps/Identifiers.h"
#include "framework/device/otherapps/PortfolioManager.h"
#include "framework/parents/screens/texts/TextUtil.h"

using namespace engine;
using MirelPlatform::Platform;
using MirelPlatform::PlatformUtil;

namespace MirelStore {

// --- One app

void StoreBundlesAppPrefs::Fields(FieldVisitor& f) {
  f("m_AppName", m_AppName), f("m_UniversalStoreUrl", m_UniversalStoreUrl);
  f("m_ProductLine", m_ProductLine);
  f("m_AppNameStringDefinition", m_AppNameStringDefinition);
  f("m_ShortAppNameStringDefinition", m_ShortAppNameStringDefinition);
  f("m_PlatformData", m_PlatformData);
}

std::string StoreBundlesAppPrefs::LocalizedAppName() const {
  return TextUtil::TextOf(m_AppNameStringDefinition);
}
std::string StoreBundlesAppPrefs::LocalizedShortAppName() const {
  return TextUtil::TextOf(m_ShortAppNameStringDefinition);
}

const StoreBundlesAppPlatform* StoreBundlesAppPrefs::GetAppPlatformData(Platform platform) const {
  // If a platform is entered twice, the first entry wins.
  auto found = std::find_if(m_PlatformData.begin(), m_PlatformData.end(),
                            [&](const StoreBundlesAppPlatform& data) { return data.Platform == platform; });
  return found == m_PlatformData.end() ? nullptr : &*found;
}
const StoreBundlesAppPlatform* StoreBundlesAppPrefs::GetActiveAppPlatformData() const {
  return GetAppPlatformData(PlatformUtil::ActivePlatform);
}

std::string StoreBundlesAppPrefs::GetBundleIdOrUrlScheme() const {
  // On iOS other apps are addressed by URL scheme, on the other platforms by bundle identifier.
  // Code that compares or opens the result must allow for both kinds.
  if (const StoreBundlesAppPlatform* data = GetActiveAppPlatformData())
    return PlatformUtil::ActivePlatform == Platform::iOS ? data->UrlScheme : data->BundleIdentifier;
  Log::Warning(
      Format("[Store Bundles Apps Prefs] AppName ({0}) is missing an entry for the platform ({1}) and can't "
             "return a BundleID or UrlScheme.",
             NameOf(m_AppName), NameOf(PlatformUtil::ActivePlatform)));
  return {};
}

std::vector<Platform> StoreBundlesAppPrefs::GetSupportedPlatforms() const {
  std::vector<Platform> platforms;
  // The platforms come in the order of the entries, and one entered twice appears twice.
  for (const StoreBundlesAppPlatform& data : m_PlatformData) platforms.push_back(data.Platform);
  return platforms;
}

bool StoreBundlesAppPrefs::DoesSupportCurrentPlatform() const {
  using namespace MirelOmbrelPortfolios;
  // The portfolio decides here, not m_PlatformData. An app can have an entry for this platform and
  // still count as unsupported because its product line isn't available; without a portfolio no
  // app is supported.
  auto portfolio = PortfolioManagerProvider::ActivePortfolio();
  return portfolio && portfolio->IsProductLineAvailable(m_ProductLine, PlatformIdentifier::GetCurrent());
}

// --- All of them

void StoreBundlesAppsPrefs::Fields(FieldVisitor& f) {
  f("m_SessionInactivityLimitInSeconds", SessionInactivityLimitInSeconds);
  f("m_ActivePortfolioIdentifier", ActivePortfolioIdentifier);
  f("m_BundlesAppPrefsList", BundlesAppPrefsList);
}

// Stays silent when the name is missing, so it suits callers for whom that is a normal case.
// FindOrWarn is the variant that logs.
const StoreBundlesAppPrefs* StoreBundlesAppsPrefs::GetStoreBundlesAppPrefs(StoreBundlesAppName name) const {
  for (const StoreBundlesAppPrefs& app : BundlesAppPrefsList)
    if (app.AppName() == name) return &app;
  return nullptr;
}
const StoreBundlesAppPrefs* StoreBundlesAppsPrefs::GetStoreBundlesAppPrefs(
    const std::string& productLine) const {
  // The text must match exactly, including case, and the first app with this product line wins.
  for (const StoreBundlesAppPrefs& app : BundlesAppPrefsList)
    if (app.ProductLine() == productLine) return &app;
  return nullptr;
}
StoreBundlesAppName StoreBundlesAppsPrefs::GetStoreBundlesAppName(const std::string& productLine) const {
  const StoreBundlesAppPrefs* app = GetStoreBundlesAppPrefs(productLine);
  return app ? app->AppName() : StoreBundlesAppName::Unknown;
}

// Shared by the getters below, so that a name missing from the list leaves a trace in the log
// while they return an empty value.
const StoreBundlesAppPrefs* StoreBundlesAppsPrefs::FindOrWarn(StoreBundlesAppName name) const {
  const StoreBundlesAppPrefs* app = GetStoreBundlesAppPrefs(name);
  if (!app)
    Log::Warning(Format("[Store Bundles Apps Prefs] AppName ({0}) is missing from BundlesAppPrefsList.",
                        NameOf(name)));
  return app;
}
std::string StoreBundlesAppsPrefs::GetBundleIdOrUrlScheme(StoreBundlesAppName name) const {
  // An empty result has two possible causes with separate warnings: the app isn't in the list, or
  // it has no entry for the active platform.
  const StoreBundlesAppPrefs* app = FindOrWarn(name);
  return app ? app->GetBundleIdOrUrlScheme() : "";
}
std::string StoreBundlesAppsPrefs::GetUniversalStoreUrl(StoreBundlesAppName name) const {
  const StoreBundlesAppPrefs* app = FindOrWarn(name);
  return app ? app->UniversalStoreUrl() : "";
}
std::vector<Platform> StoreBundlesAppsPrefs::GetSupportedPlatforms(StoreBundlesAppName name) const {
  const StoreBundlesAppPrefs* app = FindOrWarn(name);
  // An empty list can mean a missing app or one without platform entries; the warning tells them
  // apart.
  return app ? app->GetSupportedPlatforms() : std::vector<Platform>();
}

}  // namespace MirelStore
