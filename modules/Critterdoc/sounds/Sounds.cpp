/*
 * Picks and plays the clinic's sounds, and steers the loop of a rubbing tool. Say takes over a
 * source, whereas SayLike borrows its volume and pitch for a player of the AudioManager.
 * RubbingSound keeps targets that Rub or Rest set and Follow approaches frame by frame.
 */
#include "modules/Critterdoc/sounds/Sounds.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace Critterdoc {

Ref<AudioClip> OneOf(const Sounds& sounds) {
  return sounds.empty() ? Ref<AudioClip>() : sounds[Random::Range(0, static_cast<int>(sounds.size()))];
}

void Say(const Ref<AudioSource>& source, const Ref<AudioClip>& sound, float delay) {
  // A missing sound leaves the source playing what it has.
  if (!source || !sound) return;
  source->SetClip(sound);
  source->PlayDelayed(delay);
}
void Say(const Ref<AudioSource>& source, const Sounds& sounds) { Say(source, OneOf(sounds)); }

void SayLike(const Ref<AudioSource>& source, const Ref<AudioClip>& sound) {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  if (!source || !sound || !audio) return;
  Ref<MirelAudio::AudioPlayer> player = audio->Play(sound);
  player->Source().SetVolume(source->Volume());
  player->Source().SetPitch(source->Pitch());
}

float LengthOf(const Ref<AudioClip>& sound) { return sound ? sound->Length() : 0; }

void RubbingSound::Follow(const Ref<AudioSource>& source, float change) const {
  if (!source) return;
  // A change of 2 moves at most 0.04 in a frame of 0.02 seconds.
  source->SetPitch(MoveTowards(source->Pitch(), targPitch, change * Time::DeltaTime()));
  source->SetVolume(MoveTowards(source->Volume(), targVolume, change * Time::DeltaTime()));
}

void RubbingSound::Rub(float sqrWay, float pitchFactor, float lowest) {
  // A sqrWay of 0.05 gives half the volume, 0.1 and more the full one; below 0.01 the loop falls
  // silent.
  float volume = std::min(sqrWay * 10, 1.f);
  targVolume = volume < 0.1f ? 0 : volume;
  targPitch = Clamp(sqrWay * pitchFactor, lowest, 1.25f);
}

}  // namespace Critterdoc
