/*
 * Starts a new game, changes scenes and leads back to the project, with VirtualTouch::inputBusy as
 * the lock that spans a change. SwitchScene() sets the lock and starts GoTo() on the controller it
 * finds in the world, and OnEnable() of a controller releases it. The chosen character and the
 * healed animals are cleared by CleanUpGame().
 */
#include "modules/Critterdoc/Game_Controller.h"

#include "engine/audio/AudioSource.h"
#include "engine/scene/World.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/mirelnavigation/CircleWipeTransition.h"
#include "framework/mirelnavigation/SceneNavigator.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"
#include "modules/Critterdoc/VirtualTouch.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;
using MirelNavigation::CircleWipeTransition;
using MirelNavigation::SceneNavigator;

namespace Critterdoc {

// Does nothing while there is no AudioManager instance, so callers needn't check.
void Play(const Ref<AudioClip>& sound) {
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance()) audio->Play(sound);
}

void Game_Controller::Fields(FieldVisitor& f) {
  f.Operation("GoHome", this, &Game_Controller::GoHome);
  f.Operation("Play", this, &Game_Controller::Play);
}

void Game_Controller::CleanUpGame() {
  SelectedCharacter.clear();
  HealedAnimal.clear();
  WaitingRoomCameraSpot = 0;
  newGameStarted = true;
  VirtualTouch::inputBusy = false;
}

// Also when the scene comes back because the next one couldn't be loaded.
void Game_Controller::OnEnable() { VirtualTouch::inputBusy = false; }

void Game_Controller::OnStart() {
  Ref<AudioSource> music = Get<AudioSource>();
  if (music && Toolkit::IsMusicOn()) music->Play();
}

// The lock is set before the routine starts, because GoTo() may wait some frames for the
// navigator.
void Game_Controller::SwitchScene(const std::string& scene) {
  VirtualTouch::inputBusy = true;
  if (Ref<Game_Controller> here = World::FindFirst<Game_Controller>()) here->StartRoutine(here->GoTo(scene));
}

// Takes the name by value, since the routine outlives the call that started it. "_CharacterSelect"
// becomes "_CharacterSelect.scene".
Routine Game_Controller::GoTo(std::string scene) {
  while (SceneNavigator::Instance()->IsBusy()) co_await NextFrame();
  Ref<VornaletApp::ProjectNavigator> project = VornaletApp::ProjectNavigator::Instance();
  if (project && project->IsBusy()) co_return;  // somebody has left meanwhile
  SceneNavigator::Instance()->NavigateToScene(
      VornaletApp::ScopedAssetMap::GetSceneReference(scene + ".scene"), CircleWipeTransition::Create().Get(),
      CircleWipeTransition::Create().Get(), nullptr, true, true);
}

// CleanUpGame() has to come before SwitchScene(): it clears inputBusy, and the other way round it
// would undo the lock.
void Game_Controller::Play() {
  if (VirtualTouch::inputBusy) return;
  CleanUpGame();
  SwitchScene("_CharacterSelect");
}

void Game_Controller::GoHome() {
  Ref<VornaletApp::ProjectNavigator> project = VornaletApp::ProjectNavigator::Instance();
  // Locks only if the navigation was accepted; after a refusal the game stays playable.
  if (project && project->TryNavigateToProject()) VirtualTouch::inputBusy = true;
}

}  // namespace Critterdoc
