#include "modules/quiet/QuietModule.h"

#include "engine/core/Fields.h"
#include "engine/core/Type.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"

using namespace engine;

namespace QuietModule {

void SceneController::Fields(FieldVisitor& f) { f.Operation("GoHome", this, &SceneController::GoHome); }

void SceneController::GoHome() {
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance()) navigator->TryNavigateToProject();
}

// A module that has been built takes its line with it.
void AddTypes() {
  Types::Add<SceneController>("QuietModule.SceneController");
}

}  // namespace QuietModule
