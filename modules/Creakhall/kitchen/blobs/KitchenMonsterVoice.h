#pragma once
// A blob's voice: each of its kind a semitone higher than the one before.
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterSubComponent.h"

namespace Creakhall {

class KitchenMonsterVoice : public MonsterSubComponent<KitchenNodeMonster> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("voiceType", voiceType), f("basePitchNote", basePitchNote);
  }
  void Setup() override;
  void PulledApart(const PulledInfo& pulledInfo);  // every frame
  void PlayVoiceLoop(const AudioManager::Loop& loop, float volume, float extraPitch = 0);
  void SayRandom() const;

 private:
  KitchenMonsterVoiceType voiceType = KitchenMonsterVoiceType::Regular;
  int basePitchNote = 0;
  AudioManager::Effect random_;
  AudioManager::Source voiceLoopSource_;
  float pitchNote_ = 1;
};

}  // namespace Creakhall
