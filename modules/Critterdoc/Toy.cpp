/*
 * Ties the game to the app around it: clears the game state when the content is deactivated,
 * passes on from the intro, and starts the main scene's characters.
 */
#include "modules/Critterdoc/Toy.h"

#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/game/Game_Controller.h"

using namespace engine;

namespace Critterdoc {

void ContentInfo::OnDidDeactivateContent() {
  ToyInfo::OnDidDeactivateContent();
  Game_Controller::CleanUpGame();
}

void IntroSceneController::OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                                                  MirelNavigation::SceneTransition* transition) {
  // The base class handles the arrival first; then the scene is left at once.
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  NavigateToNextScene();
}

void Intro::OnEnable() { StartGui(); }
void Intro::OnGui() {
  if (MirelNavigation::SceneNavigator::Instance()->IsBusy()) return;  // it would lie over the app's fade
  // Pixels are divided by the GUI scale: 2000 at scale 2 makes 1000 units.
  Gui::Picture({0, 0, static_cast<float>(Screen::Width()) / Gui::Scale(),
                static_cast<float>(Screen::Height()) / Gui::Scale()},
               white);
}

void MainSceneStarter::OnStart() {
  // Without a GUI controller nothing is started.
  if (GUI_Controller::GUIController) GUI_Controller::GUIController->StartSpitOutSomeCharactersMate();
}

}  // namespace Critterdoc
