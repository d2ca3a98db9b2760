/*
 * Gives a blob its voice: Setup looks up the characteristic for its voice type and makes one base
 * pitch of it, which the pull loop and the random sounds then use.
 */
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterVoice.h"

#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

void KitchenMonsterVoice::Setup() {
  const Ref<KitchenAudioHub> hub = HubOf<KitchenAudioHub>();
  const KitchenMonsterVoiceCharacteristic* voice = hub ? hub->GetVoiceOfType(voiceType) : nullptr;
  if (!voice) return;
  random_ = voice->SlimeVoiceRandom;
  pitchNote_ = NoteSequence::GetPitchFromNote(voice->characteristicID + basePitchNote);
}

void KitchenMonsterVoice::PulledApart(const PulledInfo& info) {
  // At strength 1.2 the volume is 0.36 and the pitch rises by 0.3.
  PlayVoiceLoop(Sound(&KitchenAudioHub::SlimeVoiceDraggedAppart), info.pulledStrength * 0.3f,
                info.pulledStrength * 0.25f);
}

void KitchenMonsterVoice::PlayVoiceLoop(const AudioManager::Loop& loop, float volume, float extraPitch) {
  // random_ is not filled when Setup finds no characteristic, and such a blob starts no loop.
  if (random_)
    voiceLoopSource_ =
        AudioManager::PlayLoop(loop, voiceLoopSource_, trans->Position(), volume, pitchNote_ + extraPitch);
}

void KitchenMonsterVoice::SayRandom() const {
  AudioManager::PlayEffect(random_, trans->Position(), AudioManager::kOwnVolume, pitchNote_);
}

}  // namespace Creakhall
