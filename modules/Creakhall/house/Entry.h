#pragma once
// The way into the house and out of it. The main scene is nearly empty: first it opens the lobby in its
// place; loaded again by the home button, it lets the menu take over.
#include <string>

#include "engine/core/Event.h"
#include "framework/play/navigation/SceneController.h"
#include "toolkit/device/DeviceLockFilterManager.h"
#include "toolkit/visit/ToyInfo.h"

namespace Creakhall {

class ContentInfo final : public Toolkit::ToyInfo {
 public:
  void OnDidDeactivateContent() override;
};

// How much the rooms ask of the device. All is as it was when the visit ends.
class QuorvelLockFilterManager final : public Toolkit::DeviceLockFilterManager {};

class MainSceneController final : public MirelNavigation::SceneController {};

class IntroController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("nextScene", nextScene); }
  void OnCreate() override;
  void OnStart() override;
  void OnPause(bool paused) override;

 private:
  engine::Routine OpenNextScene();
  void LoadNextScene();
  std::string nextScene = "Creakhall_Lobby";
  bool waitingForVideo_ = false;  // it may open now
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
