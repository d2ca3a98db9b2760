/*
 * Turns what happens to a plant into delayed sounds. Accept() fills one waiting effect and one
 * waiting voice, and Tick() plays them once their shared clock, sinceChange_, has passed the delay
 * of each. Bumps do not wait: they are played at once.
 */
#include "modules/Greenvat/character/LabStateSoundController.h"

#include <utility>

#include "engine/core/Random.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

// A landing is always heard.
void LabStateSoundController::Accept(const char* effect, VoiceEffect voice, float sfxDelay,
                                     float voiceDelay) {
  // A waiting landing keeps its place, so a jump within its 0.06 seconds is dropped, effect and
  // voice alike.
  if (isLanding_ && pendingSFX_) return;
  // The pointer is kept until Tick(), so the text must outlive the wait, as a string literal does.
  pendingSFX_ = effect;
  pendingVoice_ = voice;
  sfxDelay_ = sfxDelay;
  voiceDelay_ = voiceDelay;
  sinceChange_ = 0;
  isLanding_ = false;
}

void LabStateSoundController::PickedUp() {
  if (plant_.IsSeedling()) return;
  Accept("plantPickUp", Random::Value() > 0.8f ? VoiceEffect::Surprised : VoiceEffect::None, 0.06f, 0.2f);
}

void LabStateSoundController::Landed(float impactMagnitude, bool hurtLanding) {
  if (sinceLanding_ < 0.24f || (isLanding_ && pendingSFX_)) return;
  Accept(impactMagnitude > MIN_FORCE_FOR_HARD_IMPACT ? "plantLandsHard" : "plantLandsSoft",
         hurtLanding ? VoiceEffect::HurtGrunt : VoiceEffect::None, 0.06f, 0.06f);
  // Accept() has just cleared this flag, so it is set afterwards.
  isLanding_ = true;
  sinceLanding_ = 0;
  if (plant_.IsWet()) Sounds().PlayEffect("plantLandsSplash", plant_.Movement().position);
}

void LabStateSoundController::Impacted(float impactMagnitude, bool hurt) {
  if (disabled) return;
  // An impact of 10 gives a strength of 0.5; from 20 on it stays at 1.
  Sounds().PlayEffect(
      impactMagnitude > MIN_FORCE_FOR_HARD_IMPACT ? "plantCollisionHard" : "plantCollisionSoft",
      plant_.Movement().position, Clamp01(impactMagnitude / 20));
  if (hurt) plant_.Voice().PlayVoice(VoiceEffect::HurtGrunt);
}

void LabStateSoundController::Tick(float seconds) {
  sinceChange_ += seconds;
  sinceLanding_ += seconds;
  if (pendingSFX_ && sinceChange_ > sfxDelay_) {
    // Emptied even while disabled, so that an old sound does not come out later.
    const char* effect = std::exchange(pendingSFX_, nullptr);
    if (!disabled) Sounds().PlayEffect(effect, plant_.Movement().position, plant_.IsSeedling() ? 0.2f : 1);
  }
  if (pendingVoice_ == VoiceEffect::None || sinceChange_ <= voiceDelay_) return;
  const VoiceEffect voice = std::exchange(pendingVoice_, VoiceEffect::None);
  if (!disabled) plant_.Voice().PlayVoice(voice);
}

}  // namespace Greenvat
