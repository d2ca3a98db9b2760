#pragma once
// How the module is entered, and how its scenes follow one another.
#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/scenes/SimpleFlowSceneController.h"

namespace Gizmoro {

// The back key is the module's own: it leads from the island to the worlds, and saves.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnDidActivateContent() override;
  void OnDidDeactivateContent() override;
};

// Fades to one of the module's scenes. False while another one is being opened.
bool GoToScene(const std::string& path);

// Shows only for the length of its transitions.
class IntroSceneController : public VornaletApp::SimpleFlowSceneController {
 public:
  void OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                              MirelNavigation::SceneTransition* transition) override;
};

}  // namespace Gizmoro
