/*
 * Changes scenes through the shared SceneNavigator, as a routine spread over frames.
 */
#include "framework/vornaletapp/modulescenes/SceneDirectors.h"

#include "engine/core/Fields.h"
#include "framework/mirelnavigation/SceneNavigator.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"

using namespace engine;
using MirelNavigation::SceneNavigator;

// The name is taken by value because the routine outlives the call and needs its own copy.
Routine SceneDirector::GoTo(std::string scene) {
  while (SceneNavigator::Instance()->IsBusy()) co_await NextFrame();
  SceneNavigator::Instance()->TryNavigateToScene(
      VornaletApp::ScopedAssetMap::GetSceneReference(scene + ".scene"), nullptr, nullptr, nullptr, true,
      true);
  // Gives the navigator a frame to start before it is asked whether it has finished.
  co_await NextFrame();
  while (SceneNavigator::Instance()->IsBusy()) co_await NextFrame();
}

void LabSceneDirector::Fields(FieldVisitor& f) { f("TargetScene", TargetScene); }
