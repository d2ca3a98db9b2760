#include "app/menu/scene/MenuSceneController.h"

#include "app/services/VornaletBundleServicesManager.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace VornaletBundle {

void MenuSceneController::Fields(FieldVisitor& f) { f("m_MenuController", m_MenuController); }

void MenuSceneController::OnStart() {
  VornaletBundleServicesManager::Instance()->InitializeServices();
  Time::SetTargetFrameRate(60);
}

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
