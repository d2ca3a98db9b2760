#pragma once
// How the toy is entered, and how its scenes follow one another: the intro, all worlds, a short wait, a
// world.
#include "framework/app/toys/ContentInfo.h"
#include "framework/play/navigation/SceneController.h"
#include "modules/Jiggum/loop/Root.h"
#include "modules/Jiggum/touch/TouchInputSystem.h"
#include "toolkit/screen/FadeQuad.h"

namespace engine {
class SpriteRenderer;
}

namespace Jiggum {

// The back key is the toy's own: it leads from a mode to the world, to all worlds, and home. Its scenes have
// ears of their own.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnWillActivateContent() override;
  void OnDidActivateContent() override;
  void OnWillDeactivateContent() override;
  void OnDidDeactivateContent() override;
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
  static inline bool ShouldHeadToContentSelect = false;
  void OnStart() override { StartRoutine(NavigateGame()); }

 private:
  engine::Routine NavigateGame();
};

// --- The wait before a world

class Loader : public RootBehaviour<Loader> {
 public:
  void Init() override { InitSubComponent(touchInputSystem_); }

 private:
  TouchInputSystem touchInputSystem_;
};

// A jelly that hops by, another one each time.
class LoadingAnimation : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { ChangePicture(); }
  bool IsHidden() const;  // it has just left the screen

 private:
  void ChangePicture();  // its clip calls this while nobody sees it
  engine::Ref<engine::SpriteRenderer> m_Renderer;
  std::vector<engine::Color> m_Colors, left_;
  double lastHidden_ = -100;
  int count_ = 0;
};

class LoadingController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("loadingAnimation", loadingAnimation); }
  void OnStart() override;

 private:
  engine::Routine Load();
  engine::Ref<LoadingAnimation> loadingAnimation;
};

}  // namespace Jiggum
