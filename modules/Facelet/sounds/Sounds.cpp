/*
 * Plays one clip, or a random one of several, through the shared audio manager. Volume and pitch
 * are set on the player it hands back; without a manager or a player, or with an empty list,
 * nothing happens.
 */
#include "modules/Facelet/sounds/Sounds.h"

#include "engine/core/Random.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace Facelet {

void PlaySound(const Ref<AudioClip>& clip, float volume, float pitch) {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  Ref<MirelAudio::AudioPlayer> player = audio ? audio->Play(clip) : nullptr;
  if (!player) return;
  player->SetVolume(volume);
  player->Source().SetPitch(pitch);
}

void PlayAny(const std::vector<Ref<AudioClip>>& clips, float volume, float pitch) {
  if (!clips.empty())
    PlaySound(clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size())))], volume, pitch);
}

}  // namespace Facelet
