/*
 * Ties the module to the app's navigation. While its content is active the module holds the back
 * key, and it gives the key up again on deactivation. The intro scene moves on to the menu once
 * its own transition in is done.
 */
#include "modules/Gizmoro/gui/Scenes.h"

#include "framework/mirelnavigation/SceneNavigator.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"
#include "framework/vornaletapp/project/BackButtonController.h"

using namespace engine;
using namespace MirelNavigation;

namespace Gizmoro {

void ContentInfo::OnDidActivateContent() {
  AssetBundlesContentInfo::OnDidActivateContent();
  VornaletApp::BackButtonController::LeaveKeyToModule(true);
}
void ContentInfo::OnDidDeactivateContent() {
  AssetBundlesContentInfo::OnDidDeactivateContent();
  VornaletApp::BackButtonController::LeaveKeyToModule(false);
}

// Also false when there is no navigator, or when the current controller is not a
// SimpleFlowSceneController.
bool GoToScene(const std::string& path) {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  Ref<VornaletApp::SimpleFlowSceneController> controller;
  if (navigator)
    controller = navigator->CurrentSceneController().As<VornaletApp::SimpleFlowSceneController>();
  return controller && controller->NavigateToScene(VornaletApp::ScopedAssetMap::GetSceneReference(path));
}

void IntroSceneController::OnSceneDidTransitionIn(SceneController* controller, SceneTransition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  GoToScene("MenuScene.scene");
}

}  // namespace Gizmoro
