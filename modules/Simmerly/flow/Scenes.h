#pragma once
// How the module is entered, and how its scenes follow one another: the intro, the choice of a guest, a short
// wait, the kitchen.
#include "framework/mirelnavigation/SceneController.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

// The back key is the module's own: it leads from a tool to the guest, from there to the other guests, and
// home.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnDidActivateContent() override;
  void OnDidDeactivateContent() override;
};

class MainSceneController : public MirelNavigation::SceneController {};

// Goes to a scene of the module as soon as the navigator is free. The scene before is gone then.
engine::Routine GoToScene(std::string path);

class IntroController : public engine::Component {
 public:
  void OnStart() override { StartRoutine(Begin()); }

 private:
  engine::Routine Begin();
};

enum class HardwareButton { Back, Options };

class HardwareButtons
    : public Toolkit::SingleBehaviour<HardwareButtons, Toolkit::SinglePolicy::kHolderClears> {
 public:
  void OnFrame() override;
  engine::Event<HardwareButton> OnHardwareButtonClick;
};

}  // namespace Simmerly
