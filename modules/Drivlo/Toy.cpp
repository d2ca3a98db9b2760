/*
 * Switches shared app state over when the toy opens and back when it closes, looks layers up in
 * the toy's own content, and loads and unloads additive scenes. QVIntro reaches the menu through
 * VornaSceneController::Instance, so the controller has to exist before the intro's short wait
 * ends. Scene changes run as routines that wait for the engine, and lastOpenedScene and
 * openedScenes are brought up to date only after that waiting.
 */
#include "modules/Drivlo/Toy.h"

#include <algorithm>

#include "engine/audio/AudioListener.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Quality.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/SystemSettings.h"

using namespace engine;

namespace Drivlo {

// --- What is different while the toy is open

void ContentInfo::SwitchSharedListener(bool on) {
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  // Without a manager, or without a listener on it, nothing is switched.
  if (Ref<AudioListener> listener = manager ? manager->Get<AudioListener>() : Ref<AudioListener>())
    listener->SetEnabled(on);
}

void ContentInfo::OnWillActivateContent() {
  ToyInfo::OnWillActivateContent();
  // Read before the toy adds its own levels, so that OnWillDeactivateContent can set the same
  // level again.
  previousLevel_ = Quality::Level();
  QVSystemSettings::AddQualityLevels();
  SwitchSharedListener(false);
}
void ContentInfo::OnDidDeactivateContent() {
  ToyInfo::OnDidDeactivateContent();
  EventBus::Cleanup();
  if (Ref<MirelAudio::AudioManager> sounds = MirelAudio::AudioManager::Instance())
    sounds->CleanupAudioPlayers();
}
void ContentInfo::OnWillDeactivateContent() {
  ToyInfo::OnWillDeactivateContent();
  // The exchange leaves -1, which means that nothing is remembered, so a second call doesn't set
  // the level again.
  if (previousLevel_ >= 0) Quality::SetLevel(std::exchange(previousLevel_, -1));
  SwitchSharedListener(true);
}

// Looked up anew on each call; the list is empty if the info or its tag manager is missing.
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
  // The first controller stays the shared one; a later one destroys its own scene object.
  if (Instance)
    Destroy(&Owner());
  else
    Instance = this;
}

// A scene opened again becomes the last one, but is listed only once.
void VornaSceneController::NoteOpened(const std::string& scene) {
  lastOpenedScene = scene;
  if (std::find(openedScenes.begin(), openedScenes.end(), scene) == openedScenes.end())
    openedScenes.push_back(scene);
}

// Returns while the scene is still loading. The caller may wait for the same operation, as
// QVIntro::Open does.
std::shared_ptr<SceneOperation> VornaSceneController::OpenSceneAdditively(const std::string& sceneName) {
  std::shared_ptr<SceneOperation> load = Scenes::LoadAsync(sceneName, LoadMode::kAdditive);
  StartRoutine(NoteWhenOpen(load, sceneName));
  return load;
}
// Takes its arguments by value: the routine goes on after the caller has returned, when references
// could be dangling.
Routine VornaSceneController::NoteWhenOpen(std::shared_ptr<SceneOperation> load, std::string scene) {
  co_await load;
  if (!load->failed) NoteOpened(scene);
}

void VornaSceneController::SwitchScene(const std::string& newSceneName) {
  StartRoutine(Switch(lastOpenedScene, newSceneName));
}
// Unloads before it loads, and skips the unloading if the old scene isn't found.
Routine VornaSceneController::Switch(std::string from, std::string to) {
  if (engine::Scene* scene = Scenes::Find(from)) {
    std::shared_ptr<SceneOperation> unload = Scenes::UnloadAsync(scene);
    co_await unload;
  }
  std::shared_ptr<SceneOperation> load = Scenes::LoadAsync(to, LoadMode::kAdditive);
  co_await load;
  if (load->scene) Scenes::SetActive(load->scene);
  // Erased before the new one is noted, so a scene that is switched to itself stays in the list.
  std::erase(openedScenes, from);
  NoteOpened(to);
}

void VornaSceneController::CloseLastOpenedScene() {
  if (lastOpenedScene.empty()) return Log::Warning("No additive scene to unload.");
  StartRoutine(Close(lastOpenedScene));
}
Routine VornaSceneController::Close(std::string scene) {
  std::shared_ptr<SceneOperation> unload = Scenes::UnloadAsync(Scenes::Find(scene));
  co_await unload;
  std::erase(openedScenes, scene);
  // Until another scene is noted, CloseLastOpenedScene only warns.
  lastOpenedScene.clear();
}

// --- In and out

void PortingSceneTransition::OnStart() {
  for (const Ref<SceneObject>& object : GameObjects) object->SetActive(true);
}

void QVIntro::OnStart() {
  StartGui();
  StartRoutine(Open());
}
void QVIntro::OnGui() {
  if (MirelNavigation::SceneNavigator::Instance()->IsBusy()) return;  // it would lie over the app's fade
  // From pixels to points: at a scale of 2, a screen 1200 pixels wide is covered by 600 points.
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
  // Only now, since the white is drawn as long as this object lives.
  Destroy(&Owner());
}

}  // namespace Drivlo
