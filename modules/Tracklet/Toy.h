#pragma once
// The way into the ride and out of it. The main scene is nearly empty: first it opens the island in its
// place; on the way home it takes the island's place, until the app leads back to the menu.
#include "framework/play/navigation/SceneController.h"
#include "toolkit/visit/FirstScene.h"
#include "toolkit/visit/LayerMask.h"
#include "toolkit/visit/ToyInfo.h"

namespace engine {
class Image;
}

namespace Tracklet {

using Toolkit::LayerMask;

struct Scenes {
  static constexpr const char *MainSceneName = "Tracklet/Scenes/Tracklet_Empty_SceneToLoadGame",
                              *StartSceneName = "Tracklet/Scenes/start_menu",
                              *GameSceneName = "Tracklet/Scenes/Tracklet_island";
};

class ContentInfo final : public Toolkit::ToyInfo {
 public:
  void OnDidDeactivateContent() override;
};

class MainSceneController final : public MirelNavigation::SceneController {};
class GameSceneController final : public MirelNavigation::SceneController {};

class SceneBeforeContentHandler final : public Toolkit::FirstScene {
 public:
  SceneBeforeContentHandler() : FirstScene(Scenes::GameSceneName) {}
};

// The home button, and the cover that it draws over the island.
class ProjectNavigator final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void NavigateToProject();

 private:
  engine::Routine FadeAndLeave();
  void SetCover(float alpha);
  engine::Ref<engine::Image> fadeOutImage;
  bool leaving_ = false;
};

}  // namespace Tracklet
