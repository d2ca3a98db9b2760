/*
 * Checks the escape key every frame and lets the navigator's state decide what it does: a
 * standalone project goes to the background, while content or an error leads back to the project.
 */
#include "framework/vornaletapp/project/BackButtonController.h"

#include "engine/core/Fields.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "framework/vornaletapp/project/ProjectInfo.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"

using namespace engine;

namespace VornaletApp {

void BackButtonController::Fields(FieldVisitor& f) { f("m_ShouldEnable", m_ShouldEnable); }

void BackButtonController::LeaveKeyToModule(bool leave) {
  // Leaving the key to the module means switching this off, hence the negation. Without an
  // instance nothing happens.
  if (Ref<BackButtonController> keys = Instance()) keys->SetShouldEnable(!leave);
}

void BackButtonController::MoveAppToBackground() { Application::MoveToBackground(); }

void BackButtonController::OnFrame() {
  if (!m_ShouldEnable || !Input::KeyWentDown(Key::kEscape)) return;
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  if (!navigator) return;
  // Returns here, so the press isn't also taken as a wish to navigate.
  if (navigator->State() == ProjectNavigatorState::Project && ProjectInfo::Instance() &&
      ProjectOptions::IsStandalone())
    return MoveAppToBackground();
  bool isAway = navigator->State() == ProjectNavigatorState::Content ||
                navigator->State() == ProjectNavigatorState::Error;
  // A press while the navigator isn't ready is dropped, not kept for later.
  if (isAway && navigator->IsReady()) navigator->TryNavigateToProject();
}

}  // namespace VornaletApp
