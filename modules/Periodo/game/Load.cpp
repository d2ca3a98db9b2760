/*
 * Puts copies of scene objects into the current scene. The form with a path loads the original
 * first and hands it on to the other form, which answers an empty original with an empty ref.
 */
#include "modules/Periodo/game/Load.h"

#include "engine/core/Log.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;

namespace Periodo {

SceneObject* SceneRoot() {
  Ref<MirelNavigation::SceneNavigator> navigator = MirelNavigation::SceneNavigator::Instance();
  if (!navigator) return nullptr;
  Ref<MirelNavigation::SceneController> controller = navigator->CurrentSceneController();
  return controller ? &controller->Content() : nullptr;
}

Ref<SceneObject> Make(const Ref<SceneObject>& original, SceneObject* parent) {
  // SceneRoot can itself be null, while there is no navigator or no current scene.
  return original ? Instantiate(original.Get(), parent ? parent : SceneRoot()) : Ref<SceneObject>();
}

Ref<SceneObject> Make(const std::string& path, SceneObject* parent) {
  Ref<SceneObject> original = Load<SceneObject>(path);
  if (!original) Log::Error("[Periodo] There is no " + path);
  return Make(original, parent);
}

}  // namespace Periodo
