/*
 * Moves the player from room to room: a colour closes over the screen, the next scene loads behind
 * it, and the colour opens again. A touched door or the back key ends in LoadLevelWithTransition,
 * which saves and notes the wish. OnFrame does the rest: FadeTowardsLevel raises the alpha to 1,
 * LoadLevelAsync starts the load with activation held back, FollowLoad releases it, and
 * FadeIntoRoom lowers the alpha to 0. LevelLoaderCollider turns a tap on a door into such a wish,
 * or into leaving the house when it has no level.
 */
#include "modules/Creakhall/house/LevelManager.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "framework/app/ways/BackButtonController.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/house/Entry.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/house/LoadingScreen.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/house/SceneGUI.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void LevelData::Fields(FieldVisitor& f) {
  f("levelName", levelName), f("levelType", levelType), f("transitionColor", transitionColor);
  f("transitionTime", transitionTime);
  f("backButtonType", backButtonType), f("musicVolume", musicVolume);
  f("musicLowpassFrequency", musicLowpassFrequency);
  f("musicHighpassFrequency", musicHighpassFrequency);
  f("musicHighpassFrequencyOnTransition", musicHighpassFrequencyOnTransition);
  f("connectedPreviousLevel", connectedPreviousLevel);
}

// --- A room opens

void LevelManager::OnCreate() {
  _loadingScreen = LoadingScreen::Instance(loadingScreen);
  // Finds the room by the name of the active scene, for when no load has set _currentLevel yet;
  // one that is already set stays.
  for (const Level& level : levels)
    if (!_currentLevel && level->levelName == Scenes::Active()->name) _currentLevel = level;
  GameController::CallOnExit(&LevelManager::CleanOnExit);
  AudioManager::isLoadingScene = Delegate<bool()>(this, [this] { return IsLoadingScene(); });
}

void LevelManager::OnStart() {
  _sceneGui = Game::Instance()->sceneGui;
  _overlayGui = World::FindFirst<OverlayGUI>();
  if (!_currentLevel) return;
  // The colour has to be that of the room now opening, since the fade in shows it from the first
  // frame.
  _overlayGui->SetOverlayColor(_currentLevel->transitionColor);
  _transitionTime = _currentLevel->transitionTime;
  ShowButtons();
  // Where no room comes before, the key leads to the menu.
  VornaletApp::BackButtonController::LeaveKeyToModule(_currentLevel->levelType != LevelType::StartScreen &&
                                                      _currentLevel->connectedPreviousLevel);
}

void LevelManager::ShowButtons() {
  if (!_sceneGui) return;
  _sceneGui->ShowButtons(_currentLevel->backButtonType);
  // Without a previous room the button keeps the level it already has.
  if (_currentLevel->backButtonType == BackButtonType::BackToPreviousLevel && _previousLevel)
    _sceneGui->levelToLoadOnBackButton = _previousLevel;
}

// --- The next one is wished for

void LevelManager::LoadLevelWithTransition(const Level& level, const Vector3& targetPosition,
                                           bool useTargetPosition) {
  // One wish at a time: a second one during the fade or the load is dropped, not queued.
  if (_levelToLoadAfterTransition || IsLoadingScene()) return;
  // Checked before anything changes, so an unknown room leaves the current one running and
  // touchable.
  if (!Scenes::CanLoad(level->levelName))
    return Log::Warning("There is no room \"" + level->levelName + "\".", this);
  const Ref<Room>& room = Game::Instance()->currentRoom;
  // The room gets its exit call before the save, so what it stores there is ready when SaveData
  // runs.
  if (room) room->OnRoomExit();
  _levelToLoadAfterTransition = level;
  _overlayGui->SetOverlayColor(level->transitionColor);
  _currentTransitionAlpha = 0;
  _targetPosition = targetPosition;
  _useTargetPosition = useTargetPosition;
  if (room) room->UpdateSaveData();
  Game::Instance()->SaveData();
  RoradeVoriz::Instance()->Deactivate();
  // _currentLevel changes only in LoadLevelAsync, so this is still the room being left.
  const LevelType from = GetCurrentLevelType();
  if (level->levelType != LevelType::MonsterRoom && (from == LevelType::Hub || from == LevelType::Corridor))
    if (Ref<DoorMusic> music = DoorMusic::Instance())
      music->StartTransitioningLoop(level->levelType == LevelType::StartScreen);
  if (room) room->OnRoomLeave();
}

// Asks the same of the room as OnStart does before it claims the key: not a start screen, and a
// connected room before it.
void LevelManager::ProcessAndroidBackButton() {
  if (!Input::KeyWentDown(Key::kEscape) || IsTransitioning() || !_currentLevel ||
      _currentLevel->levelType == LevelType::StartScreen)
    return;
  if (_currentLevel->connectedPreviousLevel)
    LoadLevelWithTransition(_currentLevel->connectedPreviousLevel, {}, false);
}

// --- Every frame

void LevelManager::OnFrame() {
  // While a scene loads, nothing below runs: no back key, no fade and no change of volume.
  if (FollowLoad()) return;
  ProcessAndroidBackButton();
  // The first frames of a room are long, and nothing of the fade shall be missed.
  const float step = _framesToWaitAtStartOfLoad > 0 ? 0 : std::min(Time::DeltaTime(), 1 / 30.0f);
  _framesToWaitAtStartOfLoad = std::max(0, _framesToWaitAtStartOfLoad - 1);
  if (_levelToLoadAfterTransition)
    FadeTowardsLevel(step);
  else if (_currentTransitionAlpha > 0)
    FadeIntoRoom(step);
  // The sound follows the cover: at an alpha of 0.25 the volume is 0.75, and under a closed cover
  // it is 0.
  AudioManager::levelLoadingVolume = 1 - _overlayGui->GetAlpha();
}

// Returns true as long as the load is unfinished. The scene may activate only when the loading
// screen has gone inactive, so its animation can fade out first; without a loading screen
// activation is allowed at once.
bool LevelManager::FollowLoad() {
  if (!_asyncSceneLoad) return false;
  if (_asyncSceneLoad->Progress() >= 0.9f && _loadingScreen) _loadingScreen->HideLoadingScreen();
  if (!_loadingScreen || !_loadingScreen->IsActive()) _asyncSceneLoad->SetAllowActivation(true);
  return !_asyncSceneLoad->Done();
}

void LevelManager::FadeTowardsLevel(float step) {
  // Uses the time of the room being left. With a time of 0.5 and the longest step of 1/30, the
  // alpha grows by about 0.067 a frame and closes in about 15 frames.
  _currentTransitionAlpha = std::min(1.0f, _currentTransitionAlpha + step / _transitionTime);
  _overlayGui->SetOverlayAlpha(_currentTransitionAlpha);
  // The comparison is exact because min() caps the alpha at 1.
  if (_currentTransitionAlpha == 1) LoadLevelAsync();
}

void LevelManager::LoadLevelAsync() {
  if (_sceneGui) _sceneGui->ShowButtons(BackButtonType::None);
  _previousLevel = _currentLevel;
  // Taking the wish out ends the fade towards the level, so the load is not started a second time.
  _currentLevel = std::exchange(_levelToLoadAfterTransition, nullptr);
  _asyncSceneLoad = Scenes::LoadAsync(_currentLevel->levelName, LoadMode::kSingle);
  _asyncSceneLoad->SetAllowActivation(false);
  if (_loadingScreen) _loadingScreen->ShowLoadingScreen(_currentLevel->transitionColor == Color::White());
}

void LevelManager::FadeIntoRoom(float step) {
  // Touches work again from the start of the fade in, not only at its end.
  if (_currentTransitionAlpha == 1) RoradeVoriz::Instance()->Reactivate();
  _currentTransitionAlpha -= step / _transitionTime;
  if (_currentTransitionAlpha <= 0) {
    if (Ref<DoorMusic> music = DoorMusic::Instance()) music->StopTransitioningLoop();
    _currentTransitionAlpha = 0;
    if (_currentLevel) _transitionTime = _currentLevel->transitionTime;
  }
  _overlayGui->SetOverlayAlpha(_currentTransitionAlpha);
}

// --- The way through a door

void LevelLoaderCollider::Fields(FieldVisitor& f) {
  f("requiredDoor", requiredDoor), f("levelToLoad", levelToLoad);
}

void LevelLoaderCollider::Setup() {
  _thisCollider = Get<Collider3D>();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &LevelLoaderCollider::OnTouch},
                                            STTouchPriority::LEVEL_LOADER);
}

// Follows one finger from press to release. A drag beyond 0.05 that WalkWith accepts gives the
// finger up, so the door stays out of it; at 0.04 it still counts as a tap.
void LevelLoaderCollider::OnTouch(const Toolkit::TouchList& touches) {
  if (!_touch) {
    for (STTouch* touch : touches)
      if (touch->State == STTouchState::Press && !touch->Used && IsTouched(*_thisCollider, *touch)) {
        touch->Used = true;
        _touch = touch;
      }
  } else if (_touch->Ended()) {
    Release();
  } else if (Utils::ScreenShare(_touch->Position - _touch->StartPosition).Length() > 0.05f &&
             WalkWith(*_touch)) {
    _touch = nullptr;
  }
}

void LevelLoaderCollider::Release() {
  // Let go of the touch first, so that the door can take a new press even when this one leads
  // nowhere.
  Ref<STTouch> touch = std::exchange(_touch, nullptr);
  // The finger has to end on the collider too, and a required door must already be open; with no
  // door set, the tap alone is enough.
  if (!IsTouched(*_thisCollider, *touch) || (requiredDoor && !requiredDoor->IsOpen())) return;
  if (requiredDoor) requiredDoor->Open();
  LoadLevel();
}

void LevelLoaderCollider::LoadLevel() {
  if (!levelToLoad) return GameController::Instance()->StartExitProcess();
  // The target lies 2 below this object: with the object at a height of 5, it is at 3.
  LevelManager::Instance()->LoadLevelWithTransition(levelToLoad, Owner().Position() - Vector3(0, 2, 0), true);
}

}  // namespace Creakhall
