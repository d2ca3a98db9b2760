/*
 * Answers a build tool's questions about links from the shared list of apps in StorePrefs.
 * AppScheme looks up this app by its product line and platform, while QuerySchemes gathers an
 * entry from each app that has data for the active platform. The subclasses supply the platform.
 */
#include "framework/parents/spare/OmbrelBuildResolver.h"

#include <stdexcept>

#include "engine/core/Text.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;

namespace MirelStore {

void AbstractOmbrelBuildResolver::Fields(FieldVisitor& f) {
  ProductInfo::Fields(f);
  f("m_ProductLine", m_ProductLine), f("m_Environment", m_Environment);
}

std::string AbstractOmbrelBuildResolver::AppScheme() const {
  for (const StoreBundlesAppPrefs& app : StorePrefs::Instance()->StoreBundlesAppsPrefs.BundlesAppPrefsList) {
    // Upper and lower case don't matter here. The first app with this product line decides: if it
    // has no data for the platform, the search ends and the function throws.
    if (ToLower(app.ProductLine()) != ToLower(m_ProductLine)) continue;
    if (const StoreBundlesAppPlatform* data = app.GetAppPlatformData(Platform())) return data->UrlScheme;
    break;
  }
  throw std::runtime_error("The list of apps has no \"" + m_ProductLine + "\" for " + NameOf(Platform()) +
                           ".");
}

std::vector<std::string> AbstractOmbrelBuildResolver::QuerySchemes() const {
  std::vector<std::string> schemes;
  for (const StoreBundlesAppPrefs& app : StorePrefs::Instance()->StoreBundlesAppsPrefs.BundlesAppPrefsList)
    if (app.GetActiveAppPlatformData()) schemes.push_back(app.GetBundleIdOrUrlScheme());
  return schemes;
}

void OmbrelIosResolver::Fields(FieldVisitor& f) {
  AbstractOmbrelBuildResolver::Fields(f);
  f("m_AlternateAppIcons", m_AlternateAppIcons);
}

}  // namespace MirelStore
