#include "engine/core/Type.h"
#include "framework/app/ways/BackButtonController.h"
#include "framework/app/ways/LoadingSpinner.h"
#include "framework/app/ways/NavigateToSceneControllers.h"
#include "framework/app/ways/ProjectInfo.h"

using engine::Types;

TYPES {
  Types::Add<VornaletApp::BackButtonController>("VornaletApp.BackButtonController");
  Types::Add<VornaletApp::LoadingSpinner>("VornaletApp.LoadingSpinner");
  Types::Add<VornaletApp::NavigateToContentSceneController>("VornaletApp.NavigateToContentSceneController");
  Types::Add<VornaletApp::NavigateToProjectSceneController>("VornaletApp.NavigateToProjectSceneController");
  Types::Add<VornaletApp::NavigateToErrorSceneController>("VornaletApp.NavigateToErrorSceneController");
  Types::Add<VornaletApp::ProjectInfo>("VornaletApp.ProjectInfo");
  Types::Add<VornaletApp::BundleProjectOptions>("VornaletApp.BundleProjectOptions");
  Types::Add<VornaletApp::StandaloneProjectOptions>("VornaletApp.StandaloneProjectOptions");
}
