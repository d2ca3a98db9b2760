#pragma once
// The way into the clinic and out of it. The first scene is white, and leads on to the menu before the house.
#include "engine/render/Texture.h"
#include "framework/app/start/SimpleFlowSceneController.h"
#include "toolkit/visit/LayerMask.h"
#include "toolkit/visit/ToyInfo.h"

namespace Critterdoc {

using Toolkit::LayerMask;

// Every visit begins with new patients.
class ContentInfo : public Toolkit::ToyInfo {
 public:
  void OnDidDeactivateContent() override;
};

// Goes on to the next scene as soon as it is seen.
class IntroSceneController : public VornaletApp::SimpleFlowSceneController {
 public:
  void OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                              MirelNavigation::SceneTransition* transition) override;
};

// White from the first moment on, until the menu appears out of it.
class Intro : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("white", white); }
  void OnEnable() override;
  void OnGui() override;

 private:
  engine::Ref<engine::Texture> white;
};

// Calls the animals when its scene starts.
class MainSceneStarter : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace Critterdoc
