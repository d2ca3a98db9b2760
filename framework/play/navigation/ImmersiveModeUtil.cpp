#include "framework/play/navigation/ImmersiveModeUtil.h"

#include "framework/play/navigation/SceneNavigator.h"

namespace MirelImmersiveMode {

static void OnWillNavigate(MirelNavigation::SceneController*) { ImmersiveModeUtil::ActivateImmersiveMode(); }

void ImmersiveModeUtil::RegisterWithSceneNavigator() {
  if (auto navigator = MirelNavigation::SceneNavigator::Instance())
    navigator->OnWillNavigateToScene.Add(&OnWillNavigate);
}

// A window has no bars of the system's, and a full screen hides them itself.
void ImmersiveModeUtil::ActivateImmersiveMode() {}

}  // namespace MirelImmersiveMode
