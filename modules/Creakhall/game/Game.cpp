/*
 * Looks after a room's music and saving: Tick(), OnPause(), OnQuit() and LevelManager all save
 * through SaveData(), which restarts the 120-second interval, so a save made on leaving also puts
 * off the next automatic one.
 */
#include "modules/Creakhall/game/Game.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/gui/SceneGUI.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Creakhall {

void Game::Fields(FieldVisitor& f) {
  f("currentRoom", currentRoom), f("mainCamera", mainCamera), f("character", character);
  f("sceneGui", sceneGui), f("musicPlayer", musicPlayer);
}

// The music player stays when the room goes: only the first room of a visit makes one.
void Game::Setup() {
  Input::SetGyroscopeEnabled(false);
  ApplicationDataManager::Instance();
  if (!MusicPlayer::Instance() && musicPlayer) Instantiate(musicPlayer);
}

void Game::Tick() {
  // lastSaveTime_ starts at 0 in each Game, so a room opened when Time::Now() is already 300 saves
  // on its first tick.
  if (Time::Now() - lastSaveTime_ > AUTOMATIC_SAVE_INTERVAL) SaveData();
}

void Game::OnPause(bool paused) {
  if (paused) SaveData();
}

void Game::SaveData() {
  lastSaveTime_ = Time::Now();
  ApplicationDataManager::Instance().SaveData();
}

bool Game::IsMusicEnabled() { return Toolkit::IsMusicOn(); }

}  // namespace Creakhall
