/*
 * Moves the menu along with its scene and watches the way back from a toy. The scene's transition
 * hooks are passed on to the MenuController, if there is one. The watch has two stages:
 * SubscribeToProjectNavigator hooks the start of a way into a project, and that handler then hooks
 * the scene navigator. The second hook stays through the project's own scene and takes itself off
 * at the next one, with a warning unless that scene is the menu.
 */
#include "app/menu/scene/MenuSceneController.h"

#include "app/services/VornaletBundleServicesManager.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "framework/app/ways/NavigateToSceneControllers.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;
using MirelNavigation::SceneNavigator;

namespace VornaletBundle {

// --- The way back from a toy

static void OnWillNavigateToScene(MirelNavigation::SceneController* next) {
  // Returns before the removal below, so the handler is still in place when the scene after the
  // project comes.
  if (next->Get<VornaletApp::NavigateToProjectSceneController>()) return;  // the menu comes after it
  // Comes off before the menu check, so one way back gives at most one warning.
  SceneNavigator::Instance()->OnWillNavigateToScene.Remove(&OnWillNavigateToScene);
  if (next->Get<MenuSceneController>()) return;
  const char* type = next->GetType().name;
  Log::Warning(Format("[MenuSceneController] Failsafe - scene controller is unexpected type: {0}",
                      type ? type : ClassName(typeid(*next))));
}

static void OnWillNavigateToProject(const Ref<VornaletApp::ContentInfo>& content) {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!navigator || !content) return;
  Log::Info(Format("[MenuSceneController] Navigating to Project from {0}; initializing menu",
                   content->SubmoduleName()));
  navigator->OnWillNavigateToScene.Remove(&OnWillNavigateToScene);  // of a way that led nowhere
  navigator->OnWillNavigateToScene.Add(&OnWillNavigateToScene);
}

void MenuSceneController::SubscribeToProjectNavigator() {
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->WillNavigateToProject.Add(&OnWillNavigateToProject);
  else
    Log::Error("Failed to subscribed to ProjectNavigator");
}

// --- The scene

void MenuSceneController::Fields(FieldVisitor& f) { f("m_MenuController", m_MenuController); }

void MenuSceneController::InitializeMenu(const MenuInitializationOptions& options) {
  const std::string& identifier = options.DefaultMenuModuleIdentifier;
  // Empty means no wish: the default module set earlier stays as it is.
  if (identifier.empty()) return;
  Log::Info("[Menu] InitializeMenu - setting default module to " + identifier);
  if (m_MenuController) m_MenuController->SetDefaultMenuModule(identifier);
}

void MenuSceneController::OnStart() {
  VornaletBundleServicesManager::Instance()->InitializeServices();
  Time::SetTargetFrameRate(60);
}

// On the way in the base class goes first and the menu follows. On the way out the order is turned
// round, so the menu hears of it before the base class acts.
void MenuSceneController::OnSceneWillTransitionIn(Controller* c, Transition* t) {
  DelayableSceneController::OnSceneWillTransitionIn(c, t);
  if (m_MenuController) m_MenuController->OnWillTransitionIn();
}
void MenuSceneController::OnSceneDidTransitionIn(Controller* c, Transition* t) {
  DelayableSceneController::OnSceneDidTransitionIn(c, t);
  if (m_MenuController) m_MenuController->OnDidTransitionIn();
}
void MenuSceneController::OnSceneWillTransitionOut(Controller* c, Transition* t) {
  if (m_MenuController) m_MenuController->OnWillTransitionOut();
  DelayableSceneController::OnSceneWillTransitionOut(c, t);
}

}  // namespace VornaletBundle
