/*
 * Sets the music filters for the kitchen on each tick and keeps the body noise going while the
 * camera is near the monster's floor. The burp is played on request, together with its achievement
 * and a shake of the camera.
 */
#include "modules/Creakhall/kitchen/KitchenAudioController.h"

#include "engine/core/Log.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using namespace engine;

namespace Creakhall {

void KitchenAudioController::Tick() {
  const Ref<LevelManager>& levels = LevelManager::Instance();
  if (Ref<MusicPlayer> music = MusicPlayer::Instance(); music && levels) {
    // Halfway through a transition, at 0.5, the cutoff is 0.05; with no transition it is 0.
    music->SetHighpassCutoff(0.1f * levels->GetTransitionAmount());
    music->SetLowpassCutoff(1);
    music->SetMasterPan(0);
  }
  const CameraController& view = *Game::Instance()->currentRoom->cameraController;
  const float height = Game::Instance()->mainCamera->Owner().Position().y;
  // With that place at a height of 10, the noise is kept for camera heights between 5 and 15. The
  // source of the last tick is handed back in, so the loop can carry on.
  monsterBodyNoiseSource_ =
      std::abs(height - view.PlaceOf(1).y) < 5
          ? AudioManager::PlayLoop(Sound(&KitchenAudioHub::bigMonsterBodyNoiseLoop), monsterBodyNoiseSource_)
          : nullptr;
}

void KitchenAudioController::PlayBlurp() {
  const AudioManager::Source source = AudioManager::PlayEffect(Sound(&KitchenAudioHub::bigMonsterBlurp));
  Achievements::SetAchievementCompleted(Achievements::AchievementsList::burpIo);
  Log::Info("[Kitchen] The big monster burps");
  // The shake depends on the clip's length, so without a source or clip there is none.
  if (source && source->Source->Clip())
    Game::Instance()->currentRoom->cameraController->ScreenShake(3 * source->Source->Clip()->Length(), 100,
                                                                 0.05f);
}

}  // namespace Creakhall
