#include "modules/Greenvat/character/LabStateSoundController.h"

#include <utility>

#include "engine/core/Random.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

// A landing is always heard.
void LabStateSoundController::Accept(const char* effect, VoiceEffect voice, float sfxDelay,
                                     float voiceDelay) {
  if (_isLanding && _pendingSFX) return;
  _pendingSFX = effect;
  _pendingVoice = voice;
  _sfxDelay = sfxDelay;
  _voiceDelay = voiceDelay;
  _sinceChange = 0;
  _isLanding = false;
}

void LabStateSoundController::PickedUp() {
  if (_plant.IsSeedling()) return;
  Accept("plantPickUp", Random::Value() > 0.8f ? VoiceEffect::Surprised : VoiceEffect::None, 0.06f, 0.2f);
}

void LabStateSoundController::Landed(float impactMagnitude, bool hurtLanding) {
  if (_sinceLanding < 0.24f || (_isLanding && _pendingSFX)) return;
  Accept(impactMagnitude > MIN_FORCE_FOR_HARD_IMPACT ? "plantLandsHard" : "plantLandsSoft",
         hurtLanding ? VoiceEffect::HurtGrunt : VoiceEffect::None, 0.06f, 0.06f);
  _isLanding = true;
  _sinceLanding = 0;
  if (_plant.IsWet()) Sounds().PlayEffect("plantLandsSplash", _plant.Movement().position);
}

void LabStateSoundController::Impacted(float impactMagnitude, bool hurt) {
  if (disabled) return;
  Sounds().PlayEffect(
      impactMagnitude > MIN_FORCE_FOR_HARD_IMPACT ? "plantCollisionHard" : "plantCollisionSoft",
      _plant.Movement().position, Clamp01(impactMagnitude / 20));
  if (hurt) _plant.Voice().PlayVoice(VoiceEffect::HurtGrunt);
}

void LabStateSoundController::Tick(float seconds) {
  _sinceChange += seconds;
  _sinceLanding += seconds;
  if (_pendingSFX && _sinceChange > _sfxDelay) {
    const char* effect = std::exchange(_pendingSFX, nullptr);
    if (!disabled) Sounds().PlayEffect(effect, _plant.Movement().position, _plant.IsSeedling() ? 0.2f : 1);
  }
  if (_pendingVoice == VoiceEffect::None || _sinceChange <= _voiceDelay) return;
  const VoiceEffect voice = std::exchange(_pendingVoice, VoiceEffect::None);
  if (!disabled) _plant.Voice().PlayVoice(voice);
}

}  // namespace Greenvat
