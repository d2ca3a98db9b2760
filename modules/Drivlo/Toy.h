#pragma once
// The way into the toy, from scene to scene, and out of it. The first scene stays all the time. It opens the
// menu beside itself, which then makes room for a world and comes back.
#include <memory>
#include <string>
#include <vector>

#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "framework/play/navigation/SceneController.h"
#include "toolkit/visit/ToyInfo.h"

namespace Drivlo {

class ContentInfo final : public Toolkit::ToyInfo {
 protected:
  void OnWillActivateContent() override;
  void OnWillDeactivateContent() override;
  void OnDidDeactivateContent() override;

 private:
  static void SwitchSharedListener(bool on);  // each scene has a listener of its own
  int previousLevel_ = -1;
};

// The toy's own names of the layers.
struct LayerMask {
  static uint32_t GetMask(const std::vector<std::string>& names);
  static std::string LayerToName(int layer);
  static int NameToLayer(const std::string& name);
};

class VornaSceneController final : public MirelNavigation::SceneController {
 public:
  static inline engine::Ref<VornaSceneController> Instance;
  void OnCreate() override;

  std::shared_ptr<engine::SceneOperation> OpenSceneAdditively(const std::string& sceneName);
  void SwitchScene(const std::string& newSceneName);
  void CloseLastOpenedScene();

  std::string lastOpenedScene;
  std::vector<std::string> openedScenes;

 private:
  engine::Routine NoteWhenOpen(std::shared_ptr<engine::SceneOperation> load, std::string scene);
  engine::Routine Switch(std::string from, std::string to);
  engine::Routine Close(std::string scene);
  void NoteOpened(const std::string& scene);
};

// Lets the toy begin.
class PortingSceneTransition final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_GameObjects", GameObjects); }
  void OnStart() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> GameObjects;
};

// White, until the menu is there.
class QVIntro final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_White", white); }
  void OnStart() override;
  void OnGui() override;

 private:
  engine::Routine Open();
  engine::Ref<engine::Texture> white;  // none is as white
};

}  // namespace Drivlo
