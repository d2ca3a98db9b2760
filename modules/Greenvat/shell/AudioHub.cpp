/*
 * Looks a clip up by name, plays it through the shared audio manager and tells how long it sounds.
 * The first clip of that name wins; an unknown name is logged and gives an empty Sound.
 */
#include "modules/Greenvat/shell/AudioHub.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace Greenvat {

void AudioHub::Fields(FieldVisitor& f) { f("m_Clips", m_Clips); }

AudioHub::Sound AudioHub::Play(const std::string& name, float pitch, float volume) const {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  for (const Ref<AudioClip>& clip : m_Clips) {
    if (!clip || clip->Name() != name) continue;
    const Ref<MirelAudio::AudioPlayer> player = audio ? audio->Play(clip) : nullptr;
    if (player) {
      player->Source().SetPitch(pitch);
      player->SetVolume(volume);
    }
    // The time is given even without a player, so callers can still wait by it: 3 s at pitch 2 are
    // 1.5 s.
    return {player, clip->Length() / pitch};
  }
  Log::Error("[Greenvat] There is no sound " + name);
  return {};
}

}  // namespace Greenvat
