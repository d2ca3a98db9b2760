/*
 * Changes rooms, and turns a finger on a door into such a change. LoadLevelWithTransition() notes
 * the wish and saves; OnFrame() then closes the overlay, LoadLevelAsync() starts the load at full
 * cover, and FollowLoad() holds the new scene back until the loading screen has gone. The new
 * scene's own manager starts fully covered and opens the overlay again. The current and the
 * previous level have to outlive the scene, so they are static.
 */
#include "modules/Creakhall/game/LevelManager.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "framework/app/ways/BackButtonController.h"
#include "modules/Creakhall/Toy.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/game/LoadingScreen.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/gui/SceneGUI.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void LevelData::Fields(FieldVisitor& f) {
  f("levelName", levelName), f("levelType", levelType), f("transitionColor", transitionColor);
  // Both fades divide by this, so it must be above 0.
  f("transitionTime", transitionTime);
  f("backButtonType", backButtonType), f("musicVolume", musicVolume);
  f("musicLowpassFrequency", musicLowpassFrequency);
  f("musicHighpassFrequency", musicHighpassFrequency);
  f("musicHighpassFrequencyOnTransition", musicHighpassFrequencyOnTransition);
  f("connectedPreviousLevel", connectedPreviousLevel);
}

// --- A room opens

void LevelManager::OnCreate() {
  loadingScreen_ = LoadingScreen::Instance(loadingScreen);
  // This matters for the first room of a visit. Later rooms find currentLevel_ already set by
  // LoadLevelAsync() of the room before.
  for (const Level& level : levels)
    if (!GetCurrentLevel() && level->levelName == Scenes::Active()->name) currentLevel_ = level;
  AudioManager::isLoadingScene = Delegate<bool()>(this, [this] { return IsLoadingScene(); });
}

void LevelManager::OnStart() {
  sceneGui_ = Game::Instance()->sceneGui;
  overlayGui_ = World::FindFirst<OverlayGUI>();
  if (!GetCurrentLevel()) return;
  overlayGui_->SetOverlayColor(GetCurrentLevel()->transitionColor);
  transitionTime_ = GetCurrentLevel()->transitionTime;
  ShowButtons();
  // Where no room comes before, the key leads to the menu.
  VornaletApp::BackButtonController::LeaveKeyToModule(
      GetCurrentLevel()->levelType != LevelType::StartScreen && GetCurrentLevel()->connectedPreviousLevel);
}

void LevelManager::ShowButtons() {
  if (!sceneGui_) return;
  sceneGui_->ShowButtons(GetCurrentLevel()->backButtonType);
  // The button leads to the room the player really came from, the key to the level's fixed
  // connectedPreviousLevel. Without a previous level the target set in the scene stays.
  if (GetCurrentLevel()->backButtonType == BackButtonType::BackToPreviousLevel && GetPreviousLevel())
    sceneGui_->levelToLoadOnBackButton = GetPreviousLevel();
}

// --- The next one is wished for

void LevelManager::LoadLevelWithTransition(const Level& level, const Vector3& targetPosition,
                                           bool useTargetPosition) {
  if (levelToLoadAfterTransition_ || IsLoadingScene()) return;
  // Asked before anything is changed, so a wrong name leaves the room as it was.
  if (!Scenes::CanLoad(level->levelName))
    return Log::Warning("There is no room \"" + level->levelName + "\".", this);
  const Ref<Room>& room = Game::Instance()->currentRoom;
  if (room) room->OnRoomExit();
  levelToLoadAfterTransition_ = level;
  overlayGui_->SetOverlayColor(level->transitionColor);
  currentTransitionAlpha_ = 0;
  targetPosition_ = targetPosition;
  useTargetPosition_ = useTargetPosition;
  if (room) room->UpdateSaveData();
  Game::Instance()->SaveData();
  // Stays off until FadeIntoRoom() of the next room's manager turns it on again.
  RoradeVoriz::Instance()->Deactivate();
  const LevelType from = GetCurrentLevelType();
  if (level->levelType != LevelType::MonsterRoom && (from == LevelType::Hub || from == LevelType::Corridor))
    if (Ref<DoorMusic> music = DoorMusic::Instance())
      music->StartTransitioningLoop(level->levelType == LevelType::StartScreen);
  if (room) room->OnRoomLeave();
}

void LevelManager::ProcessAndroidBackButton() {
  // IsTransitioning() is also true while the room still opens, so an early key press is dropped,
  // not kept for later.
  if (!Input::KeyWentDown(Key::kEscape) || IsTransitioning() || !GetCurrentLevel() ||
      GetCurrentLevel()->levelType == LevelType::StartScreen)
    return;
  if (GetCurrentLevel()->connectedPreviousLevel)
    LoadLevelWithTransition(GetCurrentLevel()->connectedPreviousLevel, {}, false);
}

// --- Every frame

void LevelManager::OnFrame() {
  if (FollowLoad()) return;
  ProcessAndroidBackButton();
  // The first frames of a room are long, and nothing of the fade shall be missed.
  const float step = framesToWaitAtStartOfLoad_ > 0 ? 0 : std::min(Time::DeltaTime(), 1 / 30.0f);
  framesToWaitAtStartOfLoad_ = std::max(0, framesToWaitAtStartOfLoad_ - 1);
  if (levelToLoadAfterTransition_)
    FadeTowardsLevel(step);
  else if (currentTransitionAlpha_ > 0)
    FadeIntoRoom(step);
  AudioManager::levelLoadingVolume = 1 - overlayGui_->GetAlpha();
}

bool LevelManager::FollowLoad() {
  if (!asyncSceneLoad_) return false;
  // The loading screen needs time to fade out after it is told to hide, and activation waits for
  // that. Without a loading screen the scene may activate on the first frame that gets here.
  if (asyncSceneLoad_->Progress() >= 0.9f && loadingScreen_) loadingScreen_->HideLoadingScreen();
  if (!loadingScreen_ || !loadingScreen_->IsActive()) asyncSceneLoad_->SetAllowActivation(true);
  return !asyncSceneLoad_->Done();
}

void LevelManager::FadeTowardsLevel(float step) {
  // A step is at most 1/30 second, so closing in 0.4 seconds takes at least 12 frames, however
  // slow they are. min() makes the last one land on exactly 1, which the comparison below needs.
  currentTransitionAlpha_ = std::min(1.0f, currentTransitionAlpha_ + step / transitionTime_);
  overlayGui_->SetOverlayAlpha(currentTransitionAlpha_);
  if (currentTransitionAlpha_ == 1) LoadLevelAsync();
}

void LevelManager::LoadLevelAsync() {
  if (sceneGui_) sceneGui_->ShowButtons(BackButtonType::None);
  previousLevel_ = GetCurrentLevel();
  // From here on GetCurrentLevel() names the next room although the old scene still runs. The wish
  // is emptied, and IsLoadingScene() takes over as the guard against a second change.
  currentLevel_ = std::exchange(levelToLoadAfterTransition_, nullptr);
  asyncSceneLoad_ = Scenes::LoadAsync(GetCurrentLevel()->levelName, LoadMode::kSingle);
  asyncSceneLoad_->SetAllowActivation(false);
  if (loadingScreen_) loadingScreen_->ShowLoadingScreen(GetCurrentLevel()->transitionColor == Color::White());
}

void LevelManager::FadeIntoRoom(float step) {
  // Also true on the waiting frames, where step is 0, so Reactivate() is called more than once
  // before the first real step.
  if (currentTransitionAlpha_ == 1) RoradeVoriz::Instance()->Reactivate();
  currentTransitionAlpha_ -= step / transitionTime_;
  if (currentTransitionAlpha_ <= 0) {
    if (Ref<DoorMusic> music = DoorMusic::Instance()) music->StopTransitioningLoop();
    currentTransitionAlpha_ = 0;
    // Ends a special transition time once the room is open.
    if (GetCurrentLevel()) transitionTime_ = GetCurrentLevel()->transitionTime;
  }
  overlayGui_->SetOverlayAlpha(currentTransitionAlpha_);
}

// --- The way through a door

void LevelLoaderCollider::Fields(FieldVisitor& f) {
  f("requiredDoor", requiredDoor), f("levelToLoad", levelToLoad);
}

void LevelLoaderCollider::Setup() {
  thisCollider_ = Get<Collider3D>();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &LevelLoaderCollider::OnTouch},
                                            STTouchPriority::LEVEL_LOADER);
}

void LevelLoaderCollider::OnTouch(const Toolkit::TouchList& touches) {
  // One touch at a time is followed. If two fingers land in the same frame, both are marked used
  // and the later one in the list is kept.
  if (!touch_) {
    for (STTouch* touch : touches)
      if (touch->State == STTouchState::Press && !touch->Used && IsTouched(*thisCollider_, *touch)) {
        touch->Used = true;
        touch_ = touch;
      }
  } else if (touch_->Ended()) {
    Release();
  } else if (Utils::ScreenShare(touch_->Position - touch_->StartPosition).Length() > 0.05f &&
             WalkWith(*touch_)) {
    // The finger walks now and no longer taps. Each axis is measured against its own length: on a
    // 2000 by 1000 screen, 80 pixels sideways are 0.04 and still a tap, but 80 pixels upwards are
    // 0.08.
    touch_ = nullptr;
  }
}

void LevelLoaderCollider::Release() {
  // Let go of first, so that the next finger can be followed even when the checks below refuse
  // this one.
  Ref<STTouch> touch = std::exchange(touch_, nullptr);
  if (!IsTouched(*thisCollider_, *touch) || (requiredDoor && !requiredDoor->IsOpen())) return;
  if (requiredDoor) requiredDoor->Open();
  LoadLevel();
}

void LevelLoaderCollider::LoadLevel() {
  if (!levelToLoad) return GameController::StartExitProcess();
  LevelManager::Instance()->LoadLevelWithTransition(levelToLoad, Owner().Position() - Vector3(0, 2, 0), true);
}

}  // namespace Creakhall
