#include "app/debug/DebugContext.h"

#include "engine/player/Startup.h"
#include "framework/mirelcontentdownloader/Downloader.h"
#include "framework/mireldebug/BugReporter.h"
#include "framework/mireldebug/CrashTest.h"
#include "framework/mireldebug/DevUI.h"
#include "framework/mireldebug/DeviceInfoDevUIDrawer.h"
#include "framework/mirelstore/web/AccountOperations.h"

using namespace engine;
using MirelDebug::BugReporter;
using MirelDebug::DevUI;

namespace VornaletBundle {

Object* DebugContext::Vornalet() {
  static Ref<SceneObject> context;
  Ref<DevUI> devUI = DevUI::Instance();
  if (!context && devUI) context = devUI->AddConsoleMessageGroup("Vornalet", 0);
  return context.Get();
}

void DebugContext::AddStartup() {
  Startup::Add(Stage::kAfterFirstScene, &DevUI::CreateDevUI);
  Startup::Add(Stage::kAfterFirstScene, &MirelDebug::CrashTest::Create);
  Startup::Add(Stage::kAfterFirstScene, &MirelDebug::DeviceInfoDevUIDrawer::DrawIfMirelDebug);
  Startup::Add(Stage::kAfterFirstScene, [] {
    MirelStore::AccountContactUsOperation::CreateBugReport = [] {
      Ref<BugReporter> reporter = BugReporter::Instance();
      return reporter ? reporter->CreateBugReport().ToJsonString() : "{}";
    };
  });
  Startup::Add(Stage::kAfterFirstScene,
               [] { MirelContentDownloader::DownloaderAdaptor::DebugContext = &DebugContext::Vornalet; });
}

}  // namespace VornaletBundle
