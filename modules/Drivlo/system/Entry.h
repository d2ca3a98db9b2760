#pragma once
// The way into the toy, from scene to scene, and out of it. The first scene is white and nearly empty: it
// opens the next one in its place as soon as the app has shown it. Each scene appears out of white and goes
// back into it.
#include "framework/mirelnavigation/SceneController.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/visit/FirstScene.h"
#include "toolkit/visit/ToyInfo.h"

namespace Drivlo {

struct SceneNames {
  static constexpr const char *Menu = "Drivlo_Menu", *Drive = "Drivlo_Drive", *Editor = "Drivlo_Editor";
};

class ContentInfo final : public Toolkit::ToyInfo {};
class MainSceneController final : public MirelNavigation::SceneController {};

class QVIntro final : public Toolkit::FirstScene {
 public:
  QVIntro() : FirstScene(SceneNames::Menu) {}
  void OnStart() override;
};

}  // namespace Drivlo
