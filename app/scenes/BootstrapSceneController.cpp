/*
 * Brings up the bundle's services when the scene starts, then, once the scene is in, runs a
 * routine that readies the asset bundles and the A/B tests before it moves on.
 */
#include "app/scenes/BootstrapSceneController.h"

#include "app/assetbundles/ProjectAssetBundleManager.h"
#include "app/menu/VornaletAbTestNames.h"
#include "app/services/VornaletBundleServicesManager.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/requests/ABTestManager.h"

using namespace engine;

namespace VornaletBundle {

void BootstrapSceneController::OnStart() { VornaletBundleServicesManager::Instance()->InitializeServices(); }

void BootstrapSceneController::OnSceneDidTransitionIn(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  StartRoutine(InitializeAsync());
}

Routine BootstrapSceneController::InitializeAsync() {
  co_await ProjectAssetBundleManager::Instance()->InitializeAsync();
  MirelStore::ABTestManager& tests = MirelStore::ABTestManager::Instance();
  tests.Init(VornaletAbTestNames::TestNames());
  // Set after Init has had the test names, so no update comes through this hook before them. The
  // capture refers to the shared manager, not to the routine's frame, so the callback may outlive
  // the routine.
  MirelStore::IStoreModel::UpdateABTests =
      [&tests](const MirelStore::ABTestListConfiguration& configuration) { tests.Update(configuration); };
  // The navigator may still be bringing this scene in.
  while (!NavigateToNextScene()) co_await NextFrame();
}

}  // namespace VornaletBundle
