#pragma once
// What is heard when a plant is picked up, thrown, jumps, lands or bumps into something. One sound and one
// word wait at a time, so that they follow the picture.
#include "modules/Greenvat/character/CharacterVoice.h"

namespace Greenvat {

class CharacterPlant;

class LabStateSoundController {
 public:
  static constexpr float MIN_FORCE_FOR_HARD_IMPACT = 20;
  explicit LabStateSoundController(CharacterPlant& plant) : plant_(plant) {}
  void PickedUp();
  void Thrown() { Accept("plantThrown", VoiceEffect::JumpGrunt, 0, 0.06f); }
  void Jumped() { Accept("plantJump", VoiceEffect::JumpGrunt, 0, 0.06f); }
  void Landed(float impactMagnitude, bool hurtLanding);
  void Impacted(float impactMagnitude, bool hurt);
  void Tick(float seconds);
  bool disabled = false;

 private:
  void Accept(const char* effect, VoiceEffect voice, float sfxDelay, float voiceDelay);
  CharacterPlant& plant_;
  const char* pendingSFX_ = nullptr;
  VoiceEffect pendingVoice_ = VoiceEffect::None;
  float sinceChange_ = 0, sfxDelay_ = 0, voiceDelay_ = 0, sinceLanding_ = 100;
  bool isLanding_ = false;
};

}  // namespace Greenvat
