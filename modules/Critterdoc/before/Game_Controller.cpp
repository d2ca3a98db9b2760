/*
 * Keeps the state of a visit in statics that outlast each scene, and changes scenes. Play clears
 * that state before it opens the waiting rooms, while SelectedCharacter and HealedAnimal are
 * shared by reference with Critterdoc::Game_Controller. VirtualTouch::inputBusy is the common
 * lock: the scenes set it before they leave, and OnEnable opens it when a scene is there.
 */
#include "modules/Critterdoc/before/Game_Controller.h"

#include "engine/audio/AudioSource.h"
#include "engine/scene/World.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/mirelnavigation/CircleWipeTransition.h"
#include "framework/mirelnavigation/SceneNavigator.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"
#include "modules/Critterdoc/before/VirtualTouch.h"
#include "modules/Critterdoc/systems/GUI_Controller.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;
using MirelNavigation::CircleWipeTransition;
using MirelNavigation::SceneNavigator;

namespace Before {

void Play(const Ref<AudioClip>& sound) {
  // Without an AudioManager the sound is skipped.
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
  // CharacterSelect_Camera takes this back when it starts, and its look along the rooms counts
  // from spot 0.
  newGameStarted = true;
  VirtualTouch::inputBusy = false;
}

// Also when the scene comes back because the next one couldn't be loaded.
void Game_Controller::OnEnable() { VirtualTouch::inputBusy = false; }

void Game_Controller::OnStart() {
  Ref<AudioSource> music = Get<AudioSource>();
  if (music && Toolkit::IsMusicOn()) music->Play();
}

void Game_Controller::SwitchScene(const std::string& scene) {
  using Gui = Critterdoc::GUI_Controller;
  Gui::SwitchScene(scene, scene == "_Feeding" ? Gui::TransitionType::Stars : Gui::TransitionType::Clouds);
}

void Game_Controller::Play() {
  if (VirtualTouch::inputBusy) return;
  CleanUpGame();
  SwitchScene("_CharacterSelect");
}

void Game_Controller::GoHome() {
  Ref<VornaletApp::ProjectNavigator> project = VornaletApp::ProjectNavigator::Instance();
  // Locks only when the way home is taken, else the scene would stay deaf to fingers.
  if (project && project->TryNavigateToProject()) VirtualTouch::inputBusy = true;
}

}  // namespace Before
