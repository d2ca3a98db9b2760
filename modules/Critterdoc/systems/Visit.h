#pragma once
// How a visit begins and ends.
#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/scenes/SimpleFlowSceneController.h"

namespace Critterdoc {

// The clinic is played upright, and every visit begins with new patients.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnWillActivateContent() override;
  void OnDidDeactivateContent() override;
};

// Goes on to the next scene as soon as it is seen.
class IntroSceneController : public VornaletApp::SimpleFlowSceneController {
 public:
  void OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                              MirelNavigation::SceneTransition* transition) override;
};

// Calls the animals when its scene starts.
class MainSceneStarter : public engine::Component {
 public:
  void OnStart() override;
};

// The layers by the names that the clinic gives them.
class LayerMask {
 public:
  static uint32_t GetMask(const std::vector<std::string>& names);
  static std::string LayerToName(int layer);
  static int NameToLayer(const std::string& name);
};

}  // namespace Critterdoc
