#pragma once
// The way into the toy, from scene to scene, and out of it. The first scene is white and nearly empty: it
// opens the next one in its place as soon as the app has shown it. Each scene appears out of white and goes
// back into it.
#include <string>

#include "framework/mirelnavigation/SceneController.h"
#include "framework/vornaletapp/content/ContentInfo.h"

namespace engine {
class Image;
}

namespace Drivlo {

struct SceneNames {
  static constexpr const char *Menu = "Drivlo_Menu", *Drive = "Drivlo_Drive", *Editor = "Drivlo_Editor";
};

// The back key is the toy's own: it leads from the editor to the world, to the menu, and out.
class ContentInfo final : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnDidActivateContent() override;
  void OnDidDeactivateContent() override;  // the next visit begins as the first one did
};

class MainSceneController final : public MirelNavigation::SceneController {};

class QVIntro final : public engine::Component {
 public:
  void OnStart() override { StartRoutine(Open()); }

 private:
  engine::Routine Open();
};

class WhiteBackdrop final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { StartRoutine(Fade(1, 0)); }
  void SwitchScene(const std::string& name) { Leave(name); }
  void GoHome() { Leave({}); }  // to the app's menu

 private:
  void Leave(const std::string& next);
  engine::Routine Fade(float from, float to);
  engine::Routine FadeAndLeave(std::string next);
  float fadeTime = 0.25f;
  bool leaving_ = false;
};

}  // namespace Drivlo
