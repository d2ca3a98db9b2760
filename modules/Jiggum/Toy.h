#pragma once
// The way into the jelly world and out of it, and from scene to scene: the intro, all worlds, a short wait, a
// world.
#include "framework/play/navigation/SceneController.h"
#include "toolkit/visit/ToyInfo.h"
#include "toolkit/visit/Visit.h"

namespace Jiggum {

// Its scenes have ears of their own.
class ContentInfo final : public Toolkit::ToyInfo {
 protected:
  void OnWillActivateContent() override;
  void OnWillDeactivateContent() override;
};

class MainSceneController : public MirelNavigation::SceneController {};

// The colour that covered a scene stays while the next one comes: between them nothing else draws.
class SceneCover : public engine::Component {
 public:
  static void Keep();  // what the fade of this scene covers it with
  void OnStart() override { StartRoutine(LeaveWhenShown()); }

 private:
  engine::Routine LeaveWhenShown();
};

// Goes to a scene of the toy as soon as the navigator is free. The scene before is gone then.
engine::Routine GoToScene(std::string path);
void LeaveToy();  // to the menu, through the intro

// The first visit of its scene leads to all worlds, the second one back to the menu.
class IntroController : public engine::Component {
 public:
  static inline Toolkit::PerVisit<bool> ShouldHeadToContentSelect{false};
  void OnStart() override { StartRoutine(NavigateGame()); }

 private:
  engine::Routine NavigateGame();
};

}  // namespace Jiggum
