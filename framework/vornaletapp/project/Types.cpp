/*
 * Registers the app's project types: the back button, the loading spinner, the controllers that
 * navigate to content, project or error, and the project's info and options. Each string is the
 * class name behind "VornaletApp.". The options for a bundle and for a standalone app are separate
 * types and need an entry each.
 */
#include "engine/core/Type.h"
#include "framework/vornaletapp/project/BackButtonController.h"
#include "framework/vornaletapp/project/LoadingSpinner.h"
#include "framework/vornaletapp/project/NavigateToSceneControllers.h"
#include "framework/vornaletapp/project/ProjectInfo.h"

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
