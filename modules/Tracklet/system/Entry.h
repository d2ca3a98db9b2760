#pragma once
// The way into the ride and out of it. The main scene is nearly empty: first it opens the island in its
// place; loaded again by the home button, it forgets the ride and leads back to the menu.
#include "framework/app/toys/ContentInfo.h"
#include "framework/play/navigation/SceneController.h"
#include "toolkit/visit/Visit.h"

namespace engine {
class Image;
}

namespace Tracklet {

struct Scenes {
  static constexpr const char *StartSceneName = "Tracklet/Scenes/start_menu",
                              *GameSceneName = "Tracklet/Scenes/Tracklet_island";
};

class ContentInfo final : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnWillActivateContent() override;
  void OnWillDeactivateContent() override;
  void OnDidDeactivateContent() override;
  static void CleanupAudioSources();  // those that were played under the app's manager

 private:
  float prevLodBias_ = 1;
};

class MainSceneController final : public MirelNavigation::SceneController {};
class GameSceneController final : public MirelNavigation::SceneController {};

// The layers by the names that the ride gives them.
class LayerMask {
 public:
  static uint32_t GetMask(const std::vector<std::string>& names) { return Toolkit::Visit::GetMask(names); }
  static std::string LayerToName(int layer) { return Toolkit::Visit::LayerToName(layer); }
  static int NameToLayer(const std::string& name) { return Toolkit::Visit::NameToLayer(name); }
};

// Shows something of the first scene only on the way home.
class ManuelActivator final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  static inline bool ManuelActivate = false;

 private:
  engine::Ref<engine::SceneObject> GO;
};

class SceneBeforeContentHandler final : public engine::Component {
 public:
  void OnStart() override { StartRoutine(isNavigatingToProject ? Leave() : Enter()); }
  static void CleanStaticValues();  // the next visit begins as the first one did
  static inline bool isNavigatingToProject = false;

 private:
  engine::Routine Enter();
  engine::Routine Leave();
  engine::Routine ExitProcess(float timeout);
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
