/*
 * Sets the fixed time step while this component lives and offers the way back to the project as a
 * named operation, which does nothing if there is no navigator.
 */
#include "modules/Simmerly/kitchen/GameController.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"

using namespace engine;

namespace Simmerly {

void GameController::Fields(FieldVisitor& f) {
  f.Operation("NavigateToProject", this, &GameController::NavigateToProject);
}

// Flat bodies advance by a sixtieth of a second with each step.
void GameController::OnCreate() {
  // The step is a global setting, so the former one is kept and put back in OnDestroy.
  stepBefore_ = Time::FixedDeltaTime();
  Time::SetFixedDeltaTime(1.f / 60);
}
void GameController::OnDestroy() { Time::SetFixedDeltaTime(stepBefore_); }

void GameController::NavigateToProject() {
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->TryNavigateToProject();
}

}  // namespace Simmerly
