/*
 * Voices the roll mat: touches on the roll, the rice button and the sheet dispenser. Start and end
 * events play one effect, while the update methods renew a loop and keep its source for their next
 * call. The roll's volume and pitch are smoothed across calls, and the rice effects keep play ids
 * so that a new one can cut off an old one.
 */
#include "modules/Rollmira/sounds/RollingAudioController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/sounds/PlayAgain.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

static const RollingSounds& Sounds() { return TheGame().restaurantAudioHub->rolling; }
// Chooses between the two sets of sheet sounds for grabbing, pulling and placing.
static bool IsThick(FoodType sheet) {
  return sheet == FoodType::BREAD_SHEET || sheet == FoodType::TOFU_SHEETS;
}

// --- The roll

void RollingAudioController::RollingTouchStart(const STTouch& touch) const {
  AudioManager::PlayEffect(Sounds().StartRollingTouch_effect, &touch);
}

void RollingAudioController::RollingTouchUpdate(float magnitude) {
  // Tiny movements neither renew the loop nor touch the smoothed values, so the next real movement
  // carries on from where they were.
  if (std::abs(magnitude) <= 0.02f) return;
  // Direction is ignored and speed capped at 1. A magnitude of -0.5 aims at volume 0.5 and pitch
  // 1; full speed aims at 1 and 1.05.
  float speed = std::min(std::abs(magnitude), 1.f), share = 8 * Time::DeltaTime();
  rollSmoothVolume_ = Lerp(rollSmoothVolume_, speed, share);
  rollSmoothPitch_ = Lerp(rollSmoothPitch_, 0.95f + 0.1f * speed, share);
  rolling_ =
      AudioManager::PlayLoop(Sounds().RollingLoop_loop, rolling_, 0.f, rollSmoothVolume_, rollSmoothPitch_);
}

void RollingAudioController::RollingTouchEnd(const STTouch& touch) const {
  AudioManager::PlayEffect(Sounds().EndRollingTouch_effect, &touch);
}
void RollingAudioController::Unroll() const { AudioManager::PlayEffect(Sounds().Unroll_effect); }
void RollingAudioController::RollingFinished() const {
  AudioManager::PlayEffect(Sounds().EndRollingFinished_effect);
}

// --- Rice

// Quick taps don't pile up.
void RollingAudioController::StopButtonSounds() const {
  // An id of -1 means that nothing was played, so there is nothing to stop.
  for (int id : {ricePressId_, riceReleaseId_})
    if (id >= 0) Toolkit::VezaraVeved::Instance()->StopEffectByPlayId(id);
}

void RollingAudioController::RiceButtonTouch(const STTouch& touch) {
  // PlayAgain stops only the effect whose id it is given. Stopping both first keeps an earlier
  // release from sounding on under a new press.
  StopButtonSounds();
  PlayAgain(ricePressId_, Sounds().PutRicePress_effect, &touch);
}
void RollingAudioController::RiceButtonUpdate() {
  riceMill_ = AudioManager::PlayLoop(Sounds().PutRiceMachineLoop_loop, riceMill_);
}
void RollingAudioController::RiceButtonTouchEnd(const STTouch& touch) {
  // Likewise cuts off the press that led to this release.
  StopButtonSounds();
  PlayAgain(riceReleaseId_, Sounds().PutRiceRelease_effect, &touch);
}
// The splash has its own id, so the button sounds don't cut it off.
void RollingAudioController::RiceSplash() { PlayAgain(riceSplashId_, Sounds().PutRiceSplash_effect); }

// --- Sheets

void RollingAudioController::SheetDispenserTouchStart(const STTouch& touch, FoodType sheet) const {
  AudioManager::PlayEffect(IsThick(sheet) ? Sounds().PutSheetBreadGrab_effect : Sounds().PutSheetGrab_effect,
                           &touch);
}
void RollingAudioController::SheetDispenserTouchUpdate(const STTouch& touch, float pull, FoodType sheet) {
  // Both kinds of sheet share one source. Pitch rises with the pull, from 0.9 at 0 to 1.4 at 1.
  sheet_ = AudioManager::PlayLoop(IsThick(sheet) ? Sounds().PutSheetBreadLoop : Sounds().PutSheetLoop_loop,
                                  sheet_, &touch, 1, 0.9f + 0.5f * pull);
}
void RollingAudioController::SheetDispenserAddToWorkArea(FoodType sheet) const {
  AudioManager::PlayEffect(IsThick(sheet) ? Sounds().PutSheetBreadEnd_effect : Sounds().PutSheetEnd_effect);
}
void RollingAudioController::SheetDispenserSwitch() const {
  AudioManager::PlayEffect(Sounds().SwitchSheet_effect, -0.4f);
}

}  // namespace Rollmira
