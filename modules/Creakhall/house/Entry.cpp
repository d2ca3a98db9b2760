/*
 * Opens the house through the intro scene and closes it again. IntroController waits until the
 * scene navigator is idle, then loads its next scene exactly once. GameController outlives the
 * scenes, so its exit routine can load the intro scene in place of a room and then hand over to
 * the project navigator. The static isLeaving_ ties the two together: while it is set, an intro
 * that starts does not lead back into the house. CleanUp runs the registered callbacks and resets
 * that flag for the next visit.
 */
#include "modules/Creakhall/house/Entry.h"

#include "engine/core/Time.h"
#include "engine/device/Quality.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "framework/app/ways/BackButtonController.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;
using VornaletApp::ProjectNavigator;

namespace Creakhall {

void ContentInfo::OnDidDeactivateContent() {
  ToyInfo::OnDidDeactivateContent();
  GameController::CleanUp();
}

// --- In

void IntroController::OnCreate() {
  Quality::Current().verticalSync = 1;
  Quality::Current().antiAliasing = 0;
  Time::SetTargetFrameRate(60);
}

void IntroController::OnStart() {
  if (!GameController::IsLeaving()) StartRoutine(OpenNextScene());
}

// This scene goes once it has been shown: whoever brought it here is still busy with it.
Routine IntroController::OpenNextScene() {
  // The four frames give the navigator time to start; after that its busy state decides.
  for (int frame = 0; frame < 4; ++frame) co_await EndOfFrame();
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  // From here on a return from pause may also open the scene; before this, OnPause finds the flag
  // false and does nothing.
  waitingForVideo_ = true;
  co_await EndOfFrame();
  LoadNextScene();
}

void IntroController::OnPause(bool paused) {
  if (!paused) LoadNextScene();
}

void IntroController::LoadNextScene() {
  // The exchange takes the permission away as it is used, so the routine and OnPause cannot both
  // load.
  if (std::exchange(waitingForVideo_, false)) Scenes::Load(nextScene, LoadMode::kSingle);
}

// --- Out

Ref<GameController> GameController::Instance() {
  if (!instance_) {
    Ref<SceneObject> object = SceneObject::Create("GameController");
    World::KeepForever(*object);
    instance_ = object->Add<GameController>();
  }
  return instance_;
}

void GameController::StartExitProcess() {
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  if (isLeaving_ || !navigator || !navigator->CanNavigateToProject()) return;
  // Set before the load starts, because IntroController::OnStart reads it when the intro scene
  // comes up.
  isLeaving_ = true;
  StartRoutine(Exit());
}

Routine GameController::Exit() {
  auto load = Scenes::LoadAsync("Creakhall_IntroVideo", LoadMode::kSingle);
  co_await load;
  co_await EndOfFrame();
  ProjectNavigator::Instance()->TryNavigateToProject();
}

void GameController::CallOnExit(void (*cleanUp)()) {
  // Removing first keeps one entry for each function, however many rooms register it again.
  OnContentExitStart.Remove(Action(cleanUp));
  OnContentExitStart.Add(Action(cleanUp));
}

void GameController::CleanUp() {
  // The callbacks run before the list is emptied; each has to be registered anew in the next
  // visit.
  OnContentExitStart();
  OnContentExitStart.Clear();
  VornaletApp::BackButtonController::LeaveKeyToModule(false);
  isLeaving_ = false;
  if (instance_) Destroy(&instance_->Owner());
}

}  // namespace Creakhall
