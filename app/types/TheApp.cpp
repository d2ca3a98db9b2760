/*
 * Describes the app to the player: its identity, first scene, icon, sound level and start
 * function. TheApp only stores the address of Start, so building the description opens no content
 * and registers nothing. Start adds the types, opens the packaged store and then queues the
 * start-up work of the app's services.
 */
#include "app/types/TheApp.h"

#include "app/contentdownloader/VornaletDownloaderSetup.h"
#include "app/debug/DebugContext.h"
#include "app/parentsarea/ParentsAreaSetup.h"
#include "app/services/VornaletBundleServicesManager.h"
#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "engine/device/Application.h"
#include "engine/player/Startup.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "toolkit/debug/OverlayAids.h"

using namespace engine;

static void Start() {
  Types::AddFolders();
  Resources::Open(Application::Where().packaged + "/store");
  // Only the function's address is handed over here; the stage says when it is due.
  Startup::Add(Stage::kAfterFirstScene, &Toolkit::AddAidsToOverlay);
  Startup::Add(Stage::kAfterFirstScene, &VornaletApp::ProjectNavigator::Init);
  VornaletBundle::DebugContext::AddStartup();
  VornaletBundle::VornaletBundleServicesManager::AddStartup();
  VornaletBundle::VornaletDownloaderSetup::AddStartup();
  VornaletBundle::ParentsAreaSetup::AddStartup();
}

App TheApp() {
  App app;
  app.identity = {"com.example.vornalet", "Vornalet", "3.12.0"};
  app.start = &Start;
  app.firstScene = "startup/Bootstrap";
  app.icon = "Icon";
  app.soundLevel = 2.5f;  // scenes play music at 0.17 to 1: sounds are stored softly enough for both
  return app;
}
