/*
 * Loads a module in three steps, resource bundle, scene bundle and main scene, and lets both
 * bundles go again. Load first refreshes the bundle state and checks the network if something must
 * be downloaded, then runs the steps in order and stops at the first failure. Results go out as
 * events, with the error readable from the loader, while progress goes into the report given at
 * construction. Bundles stay retained after a load until Unload, Release or the destructor lets go
 * of them.
 */
#include "framework/app/toys/ContentLoader.h"

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "framework/delivery/bundles/AssetBundleReference.h"
#include "framework/delivery/bundles/RefreshAssetBundlesOperation.h"
#include "framework/delivery/sources/LowDiskSpaceAssetBundleAdaptor.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;
using MirelCore::AssetBundleReference;
using MirelCore::RefreshAssetBundlesOperation;
using MirelNavigation::SceneNavigator;

namespace VornaletApp {

float ProgressReport::TotalProgress() const {
  if (Count <= 0 || Index < 0) return 0;
  auto count = static_cast<float>(Count);
  // The finished steps plus this one's share: with Count 3, Index 1 and an item half done, 1/3 +
  // 0.5/3 = 0.5.
  return Clamp01(static_cast<float>(Index) / count) + Clamp01(Item() / count);
}

// --- Reachability

bool DownloadSettings::DownloadViaWifiOnly() { return Preferences::GetInt(DownloadViaWiFiOnlyKey, 1) == 1; }
void DownloadSettings::SetDownloadViaWifiOnly(bool only) {
  Preferences::SetInt(DownloadViaWiFiOnlyKey, only);
}

DownloadReachabilityError TestDownloadReachability() {
  Network network = Device::Network();
  if (network == Network::kCarrier && DownloadSettings::DownloadViaWifiOnly()) {
    Log::Info("[InternetReachabilityYieldInstruction] There is no access to Wifi");
    return DownloadReachabilityError::NoWifi;
  }
  if (network == Network::kNone) {
    Log::Info("[InternetReachabilityYieldInstruction] Internet not reachable");
    return DownloadReachabilityError::NoInternet;
  }
  return DownloadReachabilityError::None;
}

// --- AssetBundlesContentLoader

AssetBundlesContentLoader::AssetBundlesContentLoader(ProgressReport& report, std::string resources,
                                                     std::string scenes, MirelCore::SceneReference mainScene)
    : m_LoadProgressReport(report),
      m_ResourceAssetBundleName(std::move(resources)),
      m_SceneAssetBundleName(std::move(scenes)),
      m_MainSceneReference(std::move(mainScene)) {}

AssetBundlesContentLoader::~AssetBundlesContentLoader() { Release(); }

void AssetBundlesContentLoader::Fail(ContentLoaderError error, const std::string& message,
                                     const std::string& bundle, const std::string& adaptor) {
  // Set before the events, since their handlers ask the loader for the error.
  m_Error = error;
  m_ErrorMessage = message;
  ContentLoaderAssetBundleError(this, bundle, adaptor);
  ContentLoaderDidLoadContent(this, false);
}

static ContentLoaderError KindOf(const std::string& error) {
  if (error == MirelCore::LowDiskSpaceAssetBundleAdaptor::LowDiskSpaceError)
    return ContentLoaderError::RunOutOfDiskSpace;
  if (error == MirelCore::AssetBundleAdaptorError::NoInternet) return ContentLoaderError::NoInternet;
  return ContentLoaderError::UnknownError;
}

Routine AssetBundlesContentLoader::LoadBundle(int step, std::string name, Bundle* held) {
  Log::Info("[AssetBundlesContentLoader] Finding or creating reference to asset bundle: " + name);
  // Stored in the member before the wait, so that Release can find it; the local copy keeps the
  // reference alive meanwhile.
  Bundle bundle = *held = AssetBundleReference::FindOrCreateReference(name);
  bundle->Retain();
  m_LoadProgressReport.Count = 3;
  m_LoadProgressReport.Index = step;
  // The report can outlive this loader, so the delegate holds the bundle itself.
  m_LoadProgressReport.Item = [bundle] { return bundle->Progress(); };
  co_await bundle;
  Log::Info("[AssetBundlesContentLoader] Completed finding or creating reference to asset bundle: " + name);
  if (bundle->Error().empty()) co_return;
  Log::Error(bundle->Error());
  Fail(KindOf(bundle->Error()), bundle->Error(), name, NameOf(bundle->ErrorAdaptorType()));
}

static std::string WhyNot(const MirelCore::SceneReference& scene) {
  // A scene that is loaded, though the navigator doesn't count it as such, gets this hint;
  // otherwise nothing is added to the message.
  auto isIt = [path = scene.AssetPath()](const Scene* one) { return one->path == path; };
  return std::ranges::any_of(Scenes::Loaded(), isIt)
             ? ". Its root needs a scene controller, like SimpleFlowSceneController."
             : "";
}

Routine AssetBundlesContentLoader::Load(Component* runner) {
  ContentLoaderWillLoadContent(this);
  m_Error = ContentLoaderError::None;
  // Without a component there is nothing to run the refresh on, so the load ends with the failure
  // event alone.
  if (!runner) {
    m_Error = ContentLoaderError::UnknownError;
    ContentLoaderDidLoadContent(this, false);
    co_return;
  }
  auto refresh =
      RefreshAssetBundlesOperation::Start(runner, {m_ResourceAssetBundleName, m_SceneAssetBundleName});
  co_await refresh;
  // The network matters only when something is to be downloaded; with both bundles at hand a
  // module loads offline.
  if (refresh->HasAssetBundlesToDownload() && TestDownloadReachability() != DownloadReachabilityError::None) {
    Fail(
        DownloadSettings::DownloadViaWifiOnly() ? ContentLoaderError::NoWifi : ContentLoaderError::NoInternet,
        "Internet is not reachable.", "", "");
    co_return;
  }
  co_await LoadBundle(0, m_ResourceAssetBundleName, &m_ResourceAssetBundle);
  // LoadBundle has already sent the failure events, so there is nothing left to report.
  if (m_Error != ContentLoaderError::None) co_return;
  co_await LoadBundle(1, m_SceneAssetBundleName, &m_SceneAssetBundle);
  if (m_Error != ContentLoaderError::None) co_return;

  // The bundle part is closed before the main scene's begins, so listeners see two separate spans.
  ContentLoaderDidLoadContent(this, true);
  ContentLoaderWillLoadMainScene(this);
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  MirelCore::SceneReference scene = m_MainSceneReference;
  navigator->LoadScene(scene);
  m_LoadProgressReport.Index = 2;
  // May be called after this routine has ended, so it copies the scene and asks for the navigator
  // afresh.
  m_LoadProgressReport.Item = [scene] {
    Ref<SceneNavigator> navigator = SceneNavigator::Instance();
    return navigator ? navigator->SceneLoadProgress(scene) : 0.0f;
  };
  // Also ends when the scene is neither loading nor queued, which is how a failed load shows.
  co_await While([&] {
    return !navigator->SceneIsLoaded(scene) &&
           (navigator->SceneIsLoading(scene) || navigator->SceneIsQueuedForLoading(scene));
  });
  // A main scene that is missing or damaged ends the load; it doesn't hold it for ever.
  bool loaded = navigator->SceneIsLoaded(scene);
  if (!loaded) {
    m_Error = ContentLoaderError::UnknownError;
    m_ErrorMessage = "The main scene could not be loaded: " + scene.ScenePath() + WhyNot(scene);
    Log::Error(m_ErrorMessage);
  }
  ContentLoaderDidLoadMainScene(this, loaded);
}

Routine AssetBundlesContentLoader::Unload(Component*) {
  ContentLoaderWillUnloadContent(this);
  Release();
  co_await Resources::ReleaseUnused();
  ContentLoaderDidUnloadContent(this, true);
}

void AssetBundlesContentLoader::Release() {
  // Moving empties the member, so a repeated call, such as the destructor's after Unload, doesn't
  // release twice.
  for (Bundle* bundle : {&m_ResourceAssetBundle, &m_SceneAssetBundle})
    if (Bundle held = std::move(*bundle)) held->Release();
}

}  // namespace VornaletApp
