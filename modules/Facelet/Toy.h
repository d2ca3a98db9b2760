#pragma once
// The way into the toy, from scene to scene, and out of it. Each scene takes the place of the one before; the
// first one comes back on the way home, so that the app finds nothing else to put away.
#include "framework/play/navigation/SceneController.h"
#include "toolkit/visit/FirstScene.h"
#include "toolkit/visit/ToyInfo.h"

namespace Facelet {

struct SceneNames {
  static constexpr const char *Intro = "Facelet_IntroScene", *Menu = "Facelet_MenuScene",
                              *EmptyBeforeLoader = "Facelet_EmptySceneBeforeLoader";
};

class ContentInfo final : public Toolkit::ToyInfo {};
class MainSceneController final : public MirelNavigation::SceneController {};

// Smooth edges where there is enough memory.
class IntroScene final : public engine::Component {
 public:
  void OnCreate() override;
  static int SamplesFor(int megabytes, const std::string& model, int width, int height, int before);
};

// Leads on to the menu, but not on the way home.
class MoviePlayer final : public Toolkit::FirstScene {
 public:
  MoviePlayer() : FirstScene(SceneNames::Menu) {}
};

// On the way home it shows something meanwhile.
class IntroSceneActivator final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("IntroSceneController", IntroSceneController); }
  void OnCreate() override;

 private:
  engine::Ref<engine::SceneObject> IntroSceneController;
};

}  // namespace Facelet
