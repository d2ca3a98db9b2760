/*
 * Takes the player from the white first scene to the menu, from world to world, and back to the
 * app. VornaSceneController keeps the names of the scenes it has opened, so that a switch knows
 * what to unload and leaving can unload the rest. Static state outlives the scenes, so
 * StaticObjectCleaner puts it back by hand on the way out. ContentInfo changes the app's quality
 * and shared listener for the visit and restores them afterwards.
 */
#include "modules/Drivlo/system/Entry.h"

#include <algorithm>

#include "engine/audio/AudioListener.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Quality.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/gui/GuiController.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/shelf/Shelf.h"
#include "modules/Drivlo/system/Constants.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "modules/Drivlo/system/SystemSettings.h"
#include "modules/Drivlo/world/CollissionAudio.h"
#include "modules/Drivlo/world/Ramps.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

// --- What is different while the toy is open

void ContentInfo::SwitchSharedListener(bool on) {
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  if (Ref<AudioListener> listener = manager ? manager->Get<AudioListener>() : Ref<AudioListener>())
    listener->SetEnabled(on);
}

void ContentInfo::OnWillActivateContent() {
  ToyInfo::OnWillActivateContent();
  // Saved before the toy adds its own quality levels, so that the app's level can be put back
  // later.
  previousLevel_ = Quality::Level();
  QVSystemSettings::AddQualityLevels();
  SwitchSharedListener(false);
}
void ContentInfo::OnWillDeactivateContent() {
  ToyInfo::OnWillDeactivateContent();
  // -1 means that nothing is saved; a second call then leaves the quality alone.
  if (previousLevel_ >= 0) Quality::SetLevel(std::exchange(previousLevel_, -1));
  SwitchSharedListener(true);
}

// The names come from the toy's own tag manager; without it the list is empty.
static std::vector<std::string> LayerNames() {
  Ref<ContentInfo> info = Resources::Load<ContentInfo>("Drivlo/ContentInfo");
  return info && info->TagManager() ? info->TagManager()->Layers() : std::vector<std::string>();
}
uint32_t LayerMask::GetMask(const std::vector<std::string>& names) {
  return VornaletApp::LayerMask::GetMask(LayerNames(), names);
}
std::string LayerMask::LayerToName(int layer) {
  return VornaletApp::LayerMask::LayerToName(LayerNames(), layer);
}
int LayerMask::NameToLayer(const std::string& name) {
  return VornaletApp::LayerMask::NameToLayer(LayerNames(), name);
}

// --- From scene to scene

void VornaSceneController::OnCreate() {
  SceneController::OnCreate();
  // The first controller stays and a later one removes its own object. CleanStaticObjects clears
  // Instance, which lets the next visit set a new one.
  if (Instance)
    Destroy(&Owner());
  else
    Instance = this;
}

// A scene that is opened again becomes the last one but is not listed twice.
void VornaSceneController::NoteOpened(const std::string& scene) {
  lastOpenedScene = scene;
  if (std::find(openedScenes.begin(), openedScenes.end(), scene) == openedScenes.end())
    openedScenes.push_back(scene);
}

// The caller can wait for the same operation; the name is noted only once the load has succeeded.
std::shared_ptr<SceneOperation> VornaSceneController::OpenSceneAdditively(const std::string& sceneName) {
  std::shared_ptr<SceneOperation> load = Scenes::LoadAsync(sceneName, LoadMode::kAdditive);
  StartRoutine(NoteWhenOpen(load, sceneName));
  return load;
}
Routine VornaSceneController::NoteWhenOpen(std::shared_ptr<SceneOperation> load, std::string scene) {
  co_await load;
  if (!load->failed) NoteOpened(scene);
}

void VornaSceneController::SwitchScene(const std::string& newSceneName) {
  StartRoutine(Switch(lastOpenedScene, newSceneName));
}
// The names are copies, because the routine goes on after its caller has returned. The old scene
// is fully unloaded before the new one begins to load, so the two are not held together.
Routine VornaSceneController::Switch(std::string from, std::string to) {
  if (engine::Scene* scene = Scenes::Find(from)) {
    std::shared_ptr<SceneOperation> unload = Scenes::UnloadAsync(scene);
    co_await unload;
  }
  std::shared_ptr<SceneOperation> load = Scenes::LoadAsync(to, LoadMode::kAdditive);
  co_await load;
  if (load->scene) Scenes::SetActive(load->scene);
  std::erase(openedScenes, from);
  NoteOpened(to);
}

// Closing leaves lastOpenedScene empty, so a second call just warns, even if other scenes are
// still listed.
void VornaSceneController::CloseLastOpenedScene() {
  if (lastOpenedScene.empty()) return Log::Warning("No additive scene to unload.");
  StartRoutine(Close(lastOpenedScene));
}
Routine VornaSceneController::Close(std::string scene) {
  std::shared_ptr<SceneOperation> unload = Scenes::UnloadAsync(Scenes::Find(scene));
  co_await unload;
  std::erase(openedScenes, scene);
  lastOpenedScene.clear();
}

void VornaSceneController::OnSceneWillTransitionOut(MirelNavigation::SceneController* controller,
                                                    MirelNavigation::SceneTransition* transition) {
  SceneController::OnSceneWillTransitionOut(controller, transition);
  if (!PortingSceneTransition::shouldNavigateToProject) return;
  // The list is emptied as it is taken, so no name is left over for a later visit.
  for (const std::string& name : std::exchange(openedScenes, {}))
    if (engine::Scene* scene = Scenes::Find(name)) Scenes::UnloadAsync(scene);
  PortingSceneTransition::shouldNavigateToProject = false;
  // Comes last, since it clears Instance and destroys the kept objects.
  StaticObjectCleaner::CleanStaticObjects();
}

// --- In and out

void PortingSceneTransition::OnStart() {
  // A start that finds the flag unset sets it and shows the objects; one that finds it set clears
  // it and goes home.
  if (std::exchange(shouldNavigateToProject, !shouldNavigateToProject)) {
    SceneController->SetActive(true);
    Toolkit::Visit::GoHome();
  } else {
    for (const Ref<SceneObject>& object : GameObjects) object->SetActive(true);
  }
}

void QVIntro::OnStart() {
  StartGui();
  StartRoutine(Open());
}
void QVIntro::OnGui() {
  if (MirelNavigation::SceneNavigator::Instance()->IsBusy()) return;  // it would lie over the app's fade
  // Turns pixels into the units of the Gui: at a scale of 2, a screen 1200 wide is covered by a
  // picture 600 wide.
  const float points = 1 / Gui::Scale();
  Gui::Picture(
      {0, 0, static_cast<float>(Screen::Width()) * points, static_cast<float>(Screen::Height()) * points},
      white);
}
Routine QVIntro::Open() {
  Time::SetTargetFrameRate(60);
  co_await Seconds(0.1f);
  std::shared_ptr<SceneOperation> load =
      VornaSceneController::Instance->OpenSceneAdditively(SceneNames::Menu);
  co_await load;
  // The white picture goes only when the menu has loaded; sooner, there would be nothing to cover
  // the gap.
  Destroy(&Owner());
}

// --- Back to the start

void StaticObjectCleaner::CleanStaticObjects() {
  if (Ref<MirelAudio::AudioManager> sounds = MirelAudio::AudioManager::Instance())
    sounds->CleanupAudioPlayers();
  EventBus::Cleanup();
  CollissionAudio::CleanStaticObjects();
  QVSpeedBoost::boostDelay = 1;
  MusicPlayer8bars::musicIsActive = false;
  QVGameSettings::CleanStaticObjects();
  QVHoming::CleanStaticObjects();
  QVRampHelper::boostDelay = 1;
  QVEditor::CleanStaticObjects();
  QVGUIController::CleanStaticObjects();
  QVMessageStrings::CleanStaticObjects();
  QVShelfItem::HeightOffsetForNewObjects = 23;
  QVSystemSettings::CleanStaticObjects();
  VornaSceneController::Instance = nullptr;
  // The list is swapped for an empty one first, so nothing that runs during the destroying sees
  // half-destroyed entries in it.
  for (const Ref<SceneObject>& object : std::exchange(DONDDESTROYONLOAD, {})) Destroy(object);
}

}  // namespace Drivlo
