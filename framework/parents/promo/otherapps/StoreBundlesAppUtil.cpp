/*
 * Answers which apps of the registry are on the device and opens their store pages or the apps
 * themselves. Installed apps are found by crossing three sources: the registry in StorePrefs, the
 * product lines of the active portfolio and the device's own answers. For a store page, the app
 * name and the feature are first turned into a store id, which then goes to the internal store
 * together with the bundle identifier. Lists of apps hook in at the end, so that they refresh when
 * the user returns.
 */
#include "framework/parents/promo/otherapps/StoreBundlesAppUtil.h"

#include <algorithm>
#include <map>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "framework/device/DeviceUtil.h"
#include "framework/device/otherapps/Identifiers.h"
#include "framework/device/otherapps/MirelInternalStoreUtil.h"
#include "framework/device/otherapps/PortfolioManager.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;
using MirelDeviceInfo::DeviceUtil;
using MirelInternalStore::MirelInternalStoreUtil;

namespace MirelStore {

using Name = StoreBundlesAppName;

// The app's number in a store that has numbers, and its short name in events.
struct KnownApp {
  const char *storeId, *label;
  bool isInOmbrel;  // the makers' combined product
};
static constexpr const char* kAppStoreOmbrelID = "1000000100";
static const std::map<Name, KnownApp>& KnownApps() {
  // Built once, on the first call, so it doesn't depend on the order in which static objects of
  // other files are set up.
  static const std::map<Name, KnownApp> apps = {{Name::MirelPipTumbleton, {"1000000101", "Tumbleton", true}},
                                                {Name::MirelPipLessonry, {"1000000102", "Lessonry", true}},
                                                {Name::MirelPipBabble, {"1000000103", "Babble", true}},
                                                {Name::VornaletPrime, {"1000000104", "Vornalet", true}},
                                                {Name::VornaCoiffure4, {"1000000105", "Coiffure", true}},
                                                {Name::Sumdance, {"1000000106", "Sumdance", false}},
                                                {Name::Brightmindery, {"", "Brightmindery", false}},
                                                {Name::Whiskerly, {"1000000107", "Whiskerly", false}}};
  return apps;
}

std::string StoreBundlesAppNameHelper::GetAbbreviatedAnalyticAppName(Name name) {
  auto found = KnownApps().find(name);
  return found == KnownApps().end() ? "" : found->second.label;
}

// The pointer leads into the StorePrefs object and holds only as long as that lives. It is null
// when no prefs are found, which callers have to expect.
static const StoreBundlesAppsPrefs* Registry() {
  Ref<StorePrefs> prefs = StorePrefs::Find();
  return prefs ? &prefs->StoreBundlesAppsPrefs : nullptr;
}
const StoreBundlesAppPrefs* StoreBundlesAppUtil::GetStoreBundlesAppPrefsByName(Name name) {
  return Registry() ? Registry()->GetStoreBundlesAppPrefs(name) : nullptr;
}
const StoreBundlesAppPlatform* StoreBundlesAppUtil::GetStoreBundlesAppPlatformByName(Name name) {
  const StoreBundlesAppPrefs* app = GetStoreBundlesAppPrefsByName(name);
  return app ? app->GetActiveAppPlatformData() : nullptr;
}

// --- What is installed

static std::vector<std::string> AvailableProductLines() {
  using namespace MirelOmbrelPortfolios;
  auto portfolio = PortfolioManagerProvider::ActivePortfolio();
  return portfolio ? portfolio->GetAllAvailableProductLinesForPlatform(PlatformIdentifier::GetCurrent())
                   : std::vector<std::string>();
}

// Ask only about apps with an entry for the active platform. For others GetBundleIdOrUrlScheme
// logs a warning and returns an empty id.
static DeviceUtil::App Question(const StoreBundlesAppPrefs& app) {
  return {app.GetBundleIdOrUrlScheme(), NameOf(app.AppName())};
}

// The platform entry is tested first, so the device isn't asked about apps without one. Taking the
// front relies on one answer coming back for the one question.
bool StoreBundlesAppUtil::IsInstalled(const StoreBundlesAppPrefs& app) {
  return app.GetActiveAppPlatformData() &&  // made for this device
         DeviceUtil::DeviceInfoPlatform().CheckAppsAvailability({Question(app)}).front().Installed;
}

std::vector<Name> StoreBundlesAppUtil::GetInstalledExternalApps() {
  if (!Registry()) return {};
  // All questions go to the device in a single call, and the answers are matched to the apps
  // afterwards by id.
  std::vector<DeviceUtil::App> questions;
  for (const StoreBundlesAppPrefs& app : Registry()->BundlesAppPrefsList)
    if (app.GetActiveAppPlatformData()) questions.push_back(Question(app));
  std::vector<DeviceUtil::App> answers =
      DeviceUtil::DeviceInfoPlatform().CheckAppsAvailability(std::move(questions));

  // An app is listed when it has an entry for this platform, its product line is offered and the
  // device reports it as installed. The names keep the order of the registry.
  std::vector<std::string> lines = AvailableProductLines();
  std::vector<Name> names;
  for (const StoreBundlesAppPrefs& app : Registry()->BundlesAppPrefsList) {
    if (!app.GetActiveAppPlatformData() ||
        std::find(lines.begin(), lines.end(), app.ProductLine()) == lines.end())
      continue;
    std::string id = app.GetBundleIdOrUrlScheme();
    // The id is a URL scheme on iOS and a bundle id elsewhere, so it is compared with both fields
    // of the answer.
    if (std::any_of(answers.begin(), answers.end(), [&](const DeviceUtil::App& answer) {
          return answer.Installed && (answer.BundleId == id || answer.UrlScheme == id);
        }))
      names.push_back(app.AppName());
  }
  return names;
}
bool StoreBundlesAppUtil::AreAllAvailableAppsInstalled() {
  // Compares counts, not names, which relies on one registry entry per product line. With three
  // lines offered and two of their apps installed, 2 is not 3 and the result is false. Without a
  // portfolio both counts are zero and the result is true.
  return GetInstalledExternalApps().size() == AvailableProductLines().size();
}

static std::string ThisProductLine() {
  return StorePrefs::Instance()->GetWebServicePrefs(StorePrefs::Environment).ConfigProductLine();
}
Name StoreBundlesAppUtil::GetThisApp() {
  // Unknown is returned without a store model, and also when no registry entry has this product
  // line.
  if (!StoreServices::Find<IStoreModel>()) return Name::Unknown;
  return Registry()->GetStoreBundlesAppName(ThisProductLine());
}

bool ProductStoreResolver::IsProductInstalled() const {
  std::vector<Name> installed = StoreBundlesAppUtil::GetInstalledExternalApps();
  return std::find(installed.begin(), installed.end(), ProductName) != installed.end();
}
bool ProductStoreResolver::IsCurrentProduct() const {
  const StoreBundlesAppPrefs* app = StoreBundlesAppUtil::GetStoreBundlesAppPrefsByName(ProductName);
  // The app recognizes itself by its configured product line, so that must match the registry
  // entry exactly.
  return app && app->ProductLine() == ThisProductLine();
}
bool ProductStoreResolver::IsCurrentPlatformSupported() const {
  const StoreBundlesAppPrefs* app = StoreBundlesAppUtil::GetStoreBundlesAppPrefsByName(ProductName);
  return app && app->DoesSupportCurrentPlatform();
}

// --- To their pages

std::string StoreBundlesAppUtil::ResolveAppStoreId(Name name, AppStoreFeature feature) {
  // This comes before the lookup, so without a feature the name doesn't matter, not even an
  // unknown one.
  if (feature == AppStoreFeature::None) return kAppStoreOmbrelID;
  auto found = KnownApps().find(name);
  if (found == KnownApps().end() || !*found->second.storeId) {
    Log::Error(Format("[ResolveAppStoreId] Couldn't get app store id for {0}", NameOf(feature)));
    return {};
  }
  // The combined page applies to the internal store alone. MirelPipBabble gives 1000000100 there
  // but 1000000103 for the overlay, while Sumdance gives 1000000106 for both.
  bool isSoldTogether = feature == AppStoreFeature::InternalStore && found->second.isInOmbrel;
  return isSoldTogether ? kAppStoreOmbrelID : found->second.storeId;
}

bool StoreBundlesAppUtil::OpenInternalStore(const std::string& storeId, const std::string& identifier,
                                            bool isBundle) {
  // One of the two is enough to ask for a page. True means that the store was asked, not that a
  // page appeared.
  if (storeId.empty() && identifier.empty()) return false;
  MirelInternalStoreUtil::OpenAppOrBundleInStore(storeId, identifier, isBundle);
  return true;
}

bool StoreBundlesAppUtil::OpenStorePageByAppName(AppStoreContext, Name name, AppStoreFeature feature) {
  const StoreBundlesAppPrefs* app = GetStoreBundlesAppPrefsByName(name);
  if (!app) return false;
  std::string storeId = ResolveAppStoreId(name, feature);
  const StoreBundlesAppPlatform* platform = app->GetActiveAppPlatformData();
  // An empty store id doesn't end the attempt, since the bundle identifier may still do. The page
  // counts as a bundle exactly when the id is the combined one.
  return OpenInternalStore(storeId, platform ? platform->BundleIdentifier : "", storeId == kAppStoreOmbrelID);
}

void StoreBundlesAppUtil::OpenApp(Name name) {
  std::string scheme = Registry() ? Registry()->GetBundleIdOrUrlScheme(name) : "";
  if (!scheme.empty()) Application::OpenAddress(scheme + "://");
}

// --- Lists

void ProductStoreAppsController::OnStart() {
  // The store's callback can outlive this list, so it holds a Ref and tests it before use. There
  // is one such callback, and a list that starts later replaces it. A subclass with its own
  // OnStart must call this one to be told when the store closes.
  Ref<ProductStoreAppsController> self(this);
  MirelInternalStoreUtil::MirelInternalStoreClosed = [self] {
    if (self) self->RefreshStoreProductApps();
  };
}
void ProductStoreAppsController::OnFocus(bool focused) {
  if (focused) RefreshStoreProductApps();
}

}  // namespace MirelStore
