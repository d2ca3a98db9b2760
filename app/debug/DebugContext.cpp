/*
 * Connects the debugging tools to the app once the first scene is up. Most of the work is filling
 * in hooks that the framework calls later: the parental lock in front of the console, the bug
 * report for a contact request, and the console group for the downloader's lines.
 */
#include "app/debug/DebugContext.h"

#include "app/store/VornaletBundleStoreFacade.h"
#include "engine/player/Startup.h"
#include "framework/debug/overlay/DevUI.h"
#include "framework/debug/reports/BugReporter.h"
#include "framework/debug/reports/CrashTest.h"
#include "framework/debug/reports/DeviceInfoDevUIDrawer.h"
#include "framework/delivery/downloads/Downloader.h"
#include "framework/parents/account/server/AccountOperations.h"

using namespace engine;
using MirelDebug::BugReporter;
using MirelDebug::DevUI;

namespace VornaletBundle {

// The group is made on the first call that finds a DevUI and reused afterwards. Until then the
// result is null and the next call tries again.
Object* DebugContext::Vornalet() {
  static Ref<SceneObject> context;
  Ref<DevUI> devUI = DevUI::Instance();
  if (!context && devUI) context = devUI->AddConsoleMessageGroup("Vornalet", 0);
  return context.Get();
}

void DebugContext::AddStartup() {
  Startup::Add(Stage::kAfterFirstScene, &DevUI::CreateDevUI);
  Startup::Add(Stage::kAfterFirstScene, [] {
    DevUI::AskGrownUp = [](Action show) {
      VornaletBundleStoreFacade::Instance().OpenAndGotoParentalLock("Developers", show, {}, {});
    };
  });
  Startup::Add(Stage::kAfterFirstScene, &MirelDebug::CrashTest::Create);
  Startup::Add(Stage::kAfterFirstScene, &MirelDebug::DeviceInfoDevUIDrawer::DrawIfMirelDebug);
  Startup::Add(Stage::kAfterFirstScene, [] {
    MirelStore::AccountContactUsOperation::CreateBugReport = [] {
      Ref<BugReporter> reporter = BugReporter::Instance();
      // Without a reporter the hook still returns valid JSON, an empty object.
      return reporter ? reporter->CreateBugReport().ToJsonString() : "{}";
    };
  });
  Startup::Add(Stage::kAfterFirstScene,
               [] { MirelContentDownloader::DownloaderAdaptor::DebugContext = &DebugContext::Vornalet; });
}

}  // namespace VornaletBundle
