#include "app/scenes/BootstrapSceneController.h"

#include "app/assetbundles/ProjectAssetBundleManager.h"
#include "app/menu/VornaletAbTestNames.h"
#include "app/services/VornaletBundleServicesManager.h"
#include "framework/mirelparentsarea/AbTestManager.h"

using namespace engine;

namespace VornaletBundle {

void BootstrapSceneController::OnStart() { VornaletBundleServicesManager::Instance()->InitializeServices(); }

void BootstrapSceneController::OnSceneDidTransitionIn(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  StartRoutine(InitializeAsync());
}

Routine BootstrapSceneController::InitializeAsync() {
  co_await ProjectAssetBundleManager::Instance()->InitializeAsync();
  MirelParentsArea::AbTestManager::Init(VornaletAbTestNames::TestNames());
  // The navigator may still be bringing this scene in.
  while (!NavigateToNextScene()) co_await NextFrame();
}

}  // namespace VornaletBundle
