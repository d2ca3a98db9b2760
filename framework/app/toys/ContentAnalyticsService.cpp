/*
 * Measures three spans, a module being open, its bundles loading and its main scene loading, and
 * sends an event when one ends. The static Track functions start and end the spans, which live in
 * this file and are shared by all callers. Going to the background sends the open spans without
 * closing them, so their exits still send later. Two decorators add the current scene and the menu
 * order to the app exit details, which the content exit event asks for as well.
 */
#include "framework/app/toys/ContentAnalyticsService.h"

#include <filesystem>

#include "engine/device/Preferences.h"
#include "framework/app/toys/ContentInfo.h"
#include "framework/app/ways/ProjectInfo.h"
#include "framework/counting/AppLifecycleObserver.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;
using MirelAnalytics::AnalyticsService;
using MirelAnalytics::EventInfo;
using MirelAnalytics::SetInfo;

namespace VornaletApp {

namespace {

constexpr const char* kAppExit = "App Exit";

// Open from its start to its exit. A second start meanwhile is ignored.
struct Measurement {
  const char* event;
  bool hasStatus;
  bool open = false;
  EventInfo info;

  void Start(EventInfo details) {
    if (open) return;
    open = true;
    info = std::move(details);
    AnalyticsService::TimeEvent(event);
  }
  // Leaves the span open, so the background handler can use it too. Loads carry their status; the
  // content exit takes the app exit decorations instead, and the status passed to it has no
  // effect.
  void Send(bool status) const {
    EventInfo details = info;
    if (hasStatus)
      SetInfo(details, "Status", status);
    else
      details = AnalyticsService::GetDecoratedEventInfo(kAppExit, details);
    AnalyticsService::TrackEvent(event, details);
  }
  void Exit(bool status) {
    // An exit without a start, or a second exit, sends nothing.
    if (!open) return;
    Send(status);
    open = false;
  }
};

// The flag is hasStatus: it is set for the two loads, which can fail.
Measurement contentOpen{"Content Exit", false}, bundleLoad{"Content Load Asset Bundles Exit", true},
    mainSceneLoad{"Content Load Main Scene Exit", true};

// Building a std::string from a null name would be undefined behaviour, hence the empty text.
std::string FullName(const ContentInfo& info) { return info.GetType().name ? info.GetType().name : ""; }

}  // namespace

void ContentAnalyticsService::Initialize() {
  Ref<MirelAppLifecycle::AppLifecycleObserver> observer = MirelAppLifecycle::AppLifecycleObserver::Instance();
  // Removing first keeps one registration when Initialize runs again; otherwise each change would
  // be handled twice.
  observer->OnWillEnterForeground.Remove(&OnWillEnterForeground);
  observer->OnWillEnterForeground.Add(&OnWillEnterForeground);
  observer->OnDidEnterBackground.Remove(&OnDidEnterBackground);
  observer->OnDidEnterBackground.Add(&OnDidEnterBackground);
}

void ContentAnalyticsService::TrackContentStart(const std::string& name) {
  contentOpen.Start({{"Name", name}});
}
void ContentAnalyticsService::TrackContentExit() { contentOpen.Exit(true); }

void ContentAnalyticsService::TrackContentLoadAssetBundlesStart(const AssetBundlesContentInfo& info) {
  bundleLoad.Start({{"Content", FullName(info)},
                    {"Resource Asset Bundle Name", info.ResourceAssetBundleName()},
                    {"Scene Asset Bundle Name", info.SceneAssetBundleName()}});
}
void ContentAnalyticsService::TrackContentLoadAssetBundlesExit(bool status) { bundleLoad.Exit(status); }

void ContentAnalyticsService::TrackContentLoadMainSceneStart(const ContentInfo& info) {
  mainSceneLoad.Start({{"Content", FullName(info)}, {"Main Scene", info.MainScene().AssetPath()}});
}
void ContentAnalyticsService::TrackContentLoadMainSceneExit(bool status) { mainSceneLoad.Exit(status); }

void ContentAnalyticsService::TrackAssetBundleContentError(
    const std::string& context, const std::string& name, const std::string& errorType,
    const std::string& assetBundleName, const std::string& adaptorType, const std::string& errorMessage) {
  AnalyticsService::TrackEvent("Content Error", {{"Context", context},
                                                 {"Name", name},
                                                 {"Error", errorType},
                                                 {"Asset Bundle Name", assetBundleName},
                                                 {"Adaptor Type", adaptorType},
                                                 {"Error Message", errorMessage}});
}

// A load still running is sent as not successful here. If it finishes after the return, a second
// event follows with its real status.
void ContentAnalyticsService::OnDidEnterBackground() {
  for (const Measurement* m : {&contentOpen, &bundleLoad, &mainSceneLoad})
    if (m->open) m->Send(false);
}
void ContentAnalyticsService::OnWillEnterForeground() {
  for (const Measurement* m : {&contentOpen, &bundleLoad, &mainSceneLoad})
    if (m->open) AnalyticsService::TimeEvent(m->event);
}

EventInfo AppExitEventInfoDecorator::DecorateEventInfo(const std::string& name, EventInfo info) {
  Ref<MirelNavigation::SceneNavigator> navigator = MirelNavigation::SceneNavigator::Instance();
  // Other events pass unchanged, and so does this one while there is no navigator.
  if (name == kAppExit && navigator) {
    std::string path = navigator->CurrentScene().AssetPath();
    // A standalone app sends just the file name without its extension, so a/b/Title.scene becomes
    // Title; otherwise the whole path goes out.
    SetInfo(info, "Scene",
            ProjectOptions::IsStandalone() ? std::filesystem::path(path).stem().string() : path);
  }
  return info;
}

EventInfo VornaletMenuReorderingAppExitInfoDecorator::DecorateEventInfo(const std::string& name,
                                                                        EventInfo info) {
  // A preference that was never set reads as 0 and gives NewestLast.
  if (name == kAppExit)
    SetInfo(
        info, "GameOrder",
        std::string(Preferences::GetInt("MenuGameReorderingApplied", 0) > 0 ? "NewestFirst" : "NewestLast"));
  return info;
}

}  // namespace VornaletApp
