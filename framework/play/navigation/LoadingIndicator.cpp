/*
 * Reports the navigator's progress, or 0 when there is no navigator, and removes itself once the
 * new scene is in.
 */
#include "framework/play/navigation/LoadingIndicator.h"

#include "engine/scene/World.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;

namespace MirelNavigation {

float LoadingIndicator::LoadProgress() const {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  return navigator ? navigator->TargetSceneLoadProgress() : 0;
}

void LoadingIndicator::OnSceneDidTransitionIn(SceneController*, SceneTransition*) { Destroy(&Owner()); }

// Gets an object of its own, as the indicator's end destroys the whole object.
Ref<EmptyLoadProgressIndicator> EmptyLoadProgressIndicator::Create() {
  return SceneObject::Create("EmptyLoadProgressIndicator")->Add<EmptyLoadProgressIndicator>();
}

}  // namespace MirelNavigation
