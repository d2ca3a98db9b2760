#pragma once
// The way into the clinic and out of it. The first scene is white, and leads on to the menu before the house.
#include "engine/render/Texture.h"
#include "framework/app/start/SimpleFlowSceneController.h"
#include "toolkit/visit/ToyInfo.h"
#include "toolkit/visit/Visit.h"

namespace Critterdoc {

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

// The layers by the names that the clinic gives them.
class LayerMask {
 public:
  static uint32_t GetMask(const std::vector<std::string>& names) { return Toolkit::Visit::GetMask(names); }
  static std::string LayerToName(int layer) { return Toolkit::Visit::LayerToName(layer); }
  static int NameToLayer(const std::string& name) { return Toolkit::Visit::NameToLayer(name); }
};

}  // namespace Critterdoc
