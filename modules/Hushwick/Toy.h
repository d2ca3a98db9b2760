#pragma once
// How the app enters the house and leaves it. The main scene opens the title beside itself; on the way home it
// takes the place of everything else.
#include "framework/app/buttons/UIButton.h"
#include "framework/play/navigation/SceneController.h"
#include "modules/Hushwick/game/Container.h"
#include "toolkit/visit/LayerMask.h"
#include "toolkit/visit/ToyInfo.h"

namespace engine {
class CanvasGroup;
}

namespace Hushwick {

using Toolkit::LayerMask;

class ContentInfo final : public Toolkit::ToyInfo {
 protected:
  void OnDidDeactivateContent() override;  // nothing of the game is left
};

class MainSceneController : public MirelNavigation::DelayableSceneController {};

// Opens the title, but not on the way home.
class MainSceneStarter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_SceneName", m_SceneName); }
  void OnStart() override { StartRoutine(Run()); }

 private:
  engine::Routine Run();
  std::string m_SceneName;
};

// The home button, and the darkness that it brings.
class GaspoUIManager : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void ShowUIButton();
  void OnHomeButtonClick() { StartRoutine(GoHome()); }

 private:
  engine::Routine FadeIn();
  engine::Routine GoHome();
  engine::Ref<engine::CanvasGroup> m_ButtonCanvasGroup, m_FaderCanvasGroup;
  engine::Ref<VornaletApp::UIButton> m_HomeButton;
};

class PauseHandler : public engine::Component {
 public:
  static inline engine::Event<> PauseEventCallback;  // the app has returned
  void OnCreate() override { Owner().SetName("PauseHandler"); }
  void OnPause(bool paused) override {
    if (!paused) PauseEventCallback();
  }
  void Fields(engine::FieldVisitor& f) override;  // both can be called by their names
  void ShowWhiteScreen();
  void DidShowWhiteScreen(const std::string& ignored);  // the game begins anew, with its title
};

// Begins with the title when its scene is opened on its own.
class Intro : public Container {
 public:
  void OnStart() override;
};

}  // namespace Hushwick
