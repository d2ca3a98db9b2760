/*
 * Carries out the steps at the edges of a visit: the intro scene moves on by itself, the main
 * scene calls the animals, and leaving the content cleans the game up. The overrides run their
 * base class first and then add their own step. The layer functions at the end look names up in
 * the tag manager of the clinic's ContentInfo.
 */
#include "modules/Critterdoc/systems/Visit.h"

#include "engine/content/Resources.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "modules/Critterdoc/systems/GUI_Controller.h"
#include "modules/Critterdoc/systems/Game_Controller.h"

using namespace engine;

namespace Critterdoc {

void ContentInfo::OnDidDeactivateContent() {
  ToyInfo::OnDidDeactivateContent();
  Game_Controller::CleanUpGame();
}

void IntroSceneController::OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                                                  MirelNavigation::SceneTransition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  NavigateToNextScene();
}

void Intro::OnEnable() { StartGui(); }
void Intro::OnGui() {
  if (MirelNavigation::SceneNavigator::Instance()->IsBusy()) return;  // it would lie over the app's fade
  Gui::Picture({0, 0, static_cast<float>(Screen::Width()) / Gui::Scale(),
                static_cast<float>(Screen::Height()) / Gui::Scale()},
               white);
}

// Without a GUI_Controller in the scene nothing is called and the scene still starts.
void MainSceneStarter::OnStart() {
  if (GUI_Controller::GUIController) GUI_Controller::GUIController->StartSpitOutSomeCharactersMate();
}

// Loads the ContentInfo on every call and gives an empty list when it or its tag manager is
// missing, so the lookups below then work on no layers at all.
static std::vector<std::string> Map() {
  Ref<ContentInfo> info = Resources::Load<ContentInfo>("Critterdoc/ContentInfo");
  return info && info->TagManager() ? info->TagManager()->Layers() : std::vector<std::string>();
}
uint32_t LayerMask::GetMask(const std::vector<std::string>& names) {
  return VornaletApp::LayerMask::GetMask(Map(), names);
}
std::string LayerMask::LayerToName(int layer) { return VornaletApp::LayerMask::LayerToName(Map(), layer); }
int LayerMask::NameToLayer(const std::string& name) {
  return VornaletApp::LayerMask::NameToLayer(Map(), name);
}

}  // namespace Critterdoc
