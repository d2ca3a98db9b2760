/*
 * Voices the tray: opening, scrolling, the trash can, the magic button and the condiments. Most
 * methods play at once, but thrown food is only added up and then sounded by OnFrame, so that
 * pieces thrown close together share one sound. Scrolling smooths its volume and pitch across
 * calls. Trash mode also turns the music down, and leaving that mode or closing the tray brings it
 * back.
 */
#include "modules/Rollmira/sounds/TrayAudioController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/sounds/PlayAgain.h"
#include "modules/Rollmira/tray/TrayManager.h"
#include "toolkit/sound/MusicPlayer.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

static const TraySounds& Sounds() { return TheGame().restaurantAudioHub->tray; }
// Without a music player this does nothing.
static void SetMusic(float volume) {
  if (Ref<Toolkit::MusicPlayer> music = Toolkit::MusicPlayer::Instance()) music->SetMasterVolume(volume, 10);
}

void TrayAudioController::OpenTray() const { AudioManager::PlayEffect(Sounds().TrayOpen_effect); }
void TrayAudioController::CloseTray() const {
  AudioManager::PlayEffect(Sounds().TrayClose_effect);
  // Closing the tray while trash mode is on would otherwise leave the music low.
  SetMusic(Game::RestaurantMusicVolume);
}
void TrayAudioController::SwitchBetweenFoodCondiments() const {
  AudioManager::PlayEffect(Sounds().SwitchBetweenFoodCondiments_effect);
}
void TrayAudioController::TrayIndication(const Vector3& position) const {
  // The position is judged through the tray's own camera, not the one of the room.
  float pan = Toolkit::VezaraVeved::GetPan(position, *TheGame().trayManager->trayCamera);
  AudioManager::PlayEffect(Sounds().TraySpotIndication_effect, pan);
}

void TrayAudioController::TrayScrollStart(const STTouch& touch) const {
  AudioManager::PlayEffect(Sounds().TrayTouchStartScroll_effect, &touch);
}

void TrayAudioController::TrayScrollUpdate(float draggingSpeed) {
  // Near standstill the loop is not renewed, and the smoothed values wait for the next movement.
  if (std::abs(draggingSpeed) <= 0.02f) return;
  // Speed is scaled so that 5 or more, in either direction, counts as full. A dragging speed of
  // -2.5 becomes 0.5 and aims at volume 0.5 and pitch 1.
  float speed = std::min(std::abs(draggingSpeed) / 5, 1.f), share = 8 * Time::DeltaTime();
  scrollVolume_ = Lerp(scrollVolume_, speed, share);
  scrollPitch_ = Lerp(scrollPitch_, 0.95f + 0.1f * speed, share);
  scrolling_ =
      AudioManager::PlayLoop(Sounds().TrayScrollingLoop_loop, scrolling_, 0.f, scrollVolume_, scrollPitch_);
}

// --- The trash can

void TrayAudioController::OpenTrashCan() { PlayAgain(trashCanOpenId_, Sounds().TrashCanOpen_effect, -0.3f); }
void TrayAudioController::CloseTrashCan() {
  // Opening and closing have separate ids, so a repeated close replaces the last close but lets an
  // opening sound finish.
  PlayAgain(trashCanCloseId_, Sounds().TrashCanClose_effect, -0.3f);
}

void TrayAudioController::TrashCanModeOn() const {
  AudioManager::PlayEffect(Sounds().TrashCanMode_on_effect, -0.3f);
  SetMusic(0.08f);
}
void TrayAudioController::TrashCanModeLoop() {
  trashMode_ = AudioManager::PlayLoop(Sounds().TrashCanModeLoop, trashMode_, -0.3f);
}
void TrayAudioController::TrashCanModeOff() const {
  AudioManager::PlayEffect(Sounds().TrashCanMode_off_effect, -0.3f);
  SetMusic(Game::RestaurantMusicVolume);
}

// Nothing is heard from here; OnFrame plays the sum when its interval runs out.
void TrayAudioController::ThrowFoodIntoTrashCan(const FoodInstance& food) {
  ++thrownFood_;
  thrownSize_ += FoodAudioController::SizeOf(food);
}

void TrayAudioController::PlayTrash() {
  const TraySounds& sounds = Sounds();
  // The size is the sum of the batch: three pieces of 0.3 make 0.9 and play the large effect,
  // though each alone would play the small one.
  AudioManager::PlayEffect(thrownSize_ > 0.7f   ? sounds.TrashingFood_large_effect
                           : thrownSize_ > 0.4f ? sounds.TrashingFood_medium_effect
                                                : sounds.TrashingFood_small_effect,
                           -0.3f);
  // Both are cleared before the early return below, so the next batch starts from zero even when
  // there are no musical effects.
  thrownFood_ = 0;
  thrownSize_ = 0;
  if (sounds.TrashingMusicality_effects.empty()) return;
  // The index starts at -1, so the first batch plays entry 0; three entries then run 0, 1, 2, 0.
  // Taking the remainder just before use keeps it within the current list.
  trashMusicalityIndex_ =
      (trashMusicalityIndex_ + 1) % static_cast<int>(sounds.TrashingMusicality_effects.size());
  AudioManager::PlayEffect(sounds.TrashingMusicality_effects[static_cast<size_t>(trashMusicalityIndex_)],
                           -0.4f);
}

void TrayAudioController::OnFrame() {
  // The countdown runs whether or not food is thrown, so a piece waits for about 0.1 s at most,
  // and trash sounds are at least that far apart.
  interval_ -= Time::DeltaTime();
  if (interval_ > 0) return;
  if (thrownFood_ > 0) PlayTrash();
  interval_ = 0.1f;
}

// --- Buttons and bottles

void TrayAudioController::MagicButtonAppear() const {
  AudioManager::PlayEffect(Sounds().magicTrayButtonAppear);
}
void TrayAudioController::MagicButtonDisappear() const {
  AudioManager::PlayEffect(Sounds().magicTrayButtonDisappear);
}
void TrayAudioController::MagicButtonClick(const STTouch& touch) const {
  AudioManager::PlayEffect(Sounds().magicTrayButtonClick, &touch);
}

void TrayAudioController::LiftCondiment(CondimentType type, const STTouch& touch) const {
  const TraySounds& sounds = Sounds();
  // The value of the type is the index, so the entries must follow the enum: salt, pepper, soy,
  // wasabi and ketchup at 1 to 5. The null at 0 is kept out by the range check below.
  const SoundEffect* all[] = {nullptr,
                              &sounds.LiftCondimentSaltPepper_effect,
                              &sounds.LiftCondimentSaltPepper_effect,
                              &sounds.LiftCondimentSoy_effect,
                              &sounds.LiftCondimentWasabi_effect,
                              &sounds.LiftCondimentKetchup_effect};
  // Lemon lies outside the table and is handled by itself.
  if (type == CondimentType::Lemon) AudioManager::PlayEffect(sounds.LiftCondimentLemonJuice_effect, &touch);
  // A type that is neither lemon nor in this range plays nothing.
  if (type >= CondimentType::Salt && type <= CondimentType::Ketchup)
    AudioManager::PlayEffect(*all[static_cast<size_t>(type)], &touch);
}

void TrayAudioController::PutBackCondiment(CondimentType type, const STTouch& touch) const {
  const TraySounds& sounds = Sounds();
  // Same order as in LiftCondiment. A condiment added between Salt and Ketchup needs an entry in
  // all three tables, or those after it play the wrong sound.
  const SoundEffect* all[] = {nullptr,
                              &sounds.PutBackCondimentSaltPepper_effect,
                              &sounds.PutBackCondimentSaltPepper_effect,
                              &sounds.PutBackCondimentSoy_effect,
                              &sounds.PutBackCondimentWasabi_effect,
                              &sounds.PutBackCondimentKetchup_effect};
  if (type == CondimentType::Lemon)
    AudioManager::PlayEffect(sounds.PutBackCondimentLemonJuice_effect, &touch);
  if (type >= CondimentType::Salt && type <= CondimentType::Ketchup)
    AudioManager::PlayEffect(*all[static_cast<size_t>(type)], &touch);
}

void TrayAudioController::ShakeCondiment(CondimentType type, const STTouch& touch) const {
  const TraySounds& sounds = Sounds();
  // Salt and pepper differ here, unlike in the tables for lifting and putting back.
  const SoundEffect* all[] = {nullptr,
                              &sounds.ShakeSalt_effect,
                              &sounds.ShakePepper_effect,
                              &sounds.ShakeSoy_effect,
                              &sounds.ShakeWasabi_effect,
                              &sounds.ShakeKetchup_effect};
  if (type == CondimentType::Lemon) AudioManager::PlayEffect(sounds.ShakeLemonJuice_effect, &touch);
  if (type >= CondimentType::Salt && type <= CondimentType::Ketchup)
    AudioManager::PlayEffect(*all[static_cast<size_t>(type)], &touch);
}

}  // namespace Rollmira
