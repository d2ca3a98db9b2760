#pragma once
// The way into the house and out of it. The main scene is nearly empty: first it opens the lobby in its
// place; loaded again by the home button, it lets the menu take over.
#include <string>

#include "engine/core/Event.h"
#include "framework/mirelnavigation/SceneController.h"
#include "framework/vornaletapp/content/ContentInfo.h"

namespace Creakhall {

class ContentInfo final : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnWillActivateContent() override;
  void OnDidDeactivateContent() override;

 private:
  int _PreviousSkinWeight = 4;
};

class MainSceneController final : public MirelNavigation::SceneController {};

class IntroController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("nextScene", nextScene); }
  void OnStart() override;

 private:
  engine::Routine OpenNextScene();
  std::string nextScene = "Creakhall_Lobby";
};

// Leaves the house. It survives the rooms, and is gone with the visit.
class GameController final : public engine::Component {
 public:
  static engine::Ref<GameController> Instance();  // made when it is first asked for
  void StartExitProcess();
  static bool IsLeaving() { return isLeaving_; }

  // Called once when the visit ends, however it ends: for what lies in static values. Adding it again changes
  // nothing.
  static void CallOnExit(void (*cleanUp)());
  static void CleanUp();

 private:
  engine::Routine Exit();
  static inline engine::Event<> OnContentExitStart;
  static inline engine::Ref<GameController> instance_;
  static inline bool isLeaving_ = false;
};

}  // namespace Creakhall
