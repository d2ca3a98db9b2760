/*
 * Waits for the navigator to be free, asks it for a scene by name, and waits again until that move
 * is over.
 */
#include "framework/app/toys/SceneDirectors.h"

#include "engine/core/Fields.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;
using MirelNavigation::SceneNavigator;

// The name is taken by value because the coroutine still needs it after its first suspension.
Routine SceneDirector::GoTo(std::string scene) {
  while (SceneNavigator::Instance()->IsBusy()) co_await NextFrame();
  SceneNavigator::Instance()->TryNavigateToScene(
      VornaletApp::ScopedAssetMap::GetSceneReference(scene + ".scene"), nullptr, nullptr, nullptr, true,
      true);
  co_await NextFrame();
  while (SceneNavigator::Instance()->IsBusy()) co_await NextFrame();
}

// TargetScene here is the object's own member, which hides the base's static one.
void LabSceneDirector::Fields(FieldVisitor& f) { f("TargetScene", TargetScene); }
