#pragma once
// The way into the house and out of it. The first scene is nearly empty: it leads on to the lobby, and comes back
// for a moment on the way home.
#include "framework/play/navigation/SceneController.h"
#include "toolkit/device/DeviceLockFilterManager.h"
#include "toolkit/visit/FirstScene.h"
#include "toolkit/visit/ToyInfo.h"
#include "toolkit/visit/Visit.h"

namespace Creakhall {

using Toolkit::PerVisit;

class ContentInfo final : public Toolkit::ToyInfo {};
class MainSceneController final : public MirelNavigation::SceneController {};

// How much the rooms ask of the device. All is as it was when the visit ends.
class QuorvelLockFilterManager final : public Toolkit::DeviceLockFilterManager {};

class IntroController final : public Toolkit::FirstScene {
 public:
  IntroController() : FirstScene("Creakhall_Lobby") {}
  void OnCreate() override;
};

class GameController {
 public:
  // Leaves the house; nothing while the app can't.
  static void StartExitProcess();
};

}  // namespace Creakhall
