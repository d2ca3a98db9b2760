/*
 * Plays sounds by name and fades between music tracks. The AudioManager methods get a source from
 * Begin and then set it up, doing nothing if there is none. MusicSync has two sources:
 * TryChangeTrack prepares the second, OnFrame moves the volume across, and EndFade swaps them, so
 * that current_ is again the one that is heard.
 */
#include "modules/Gizmoro/sounds/Sounds.h"

#include <cmath>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "framework/play/sounds/AudioManager.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

// None while the app quits, or when there is no such sound.
static Ref<AudioSource> Begin(const std::string& name, SceneObject* parent = nullptr) {
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  if (!manager) return {};
  auto player = manager->Play(Toolkit::Visit::Load<AudioClip>("Audio/" + name + ".tune"), parent);
  return player ? &player->Source() : nullptr;
}

// Up to 6% lower or higher, so that a repeated sound varies.
void AudioManager::Play(const std::string& name) { Play(name, Random::Range(0.94f, 1.06f)); }
void AudioManager::Play(const std::string& name, float pitch, float volume) {
  Ref<AudioSource> source = Begin(name);
  if (!source) return;
  source->SetPitch(pitch);
  source->SetVolume(volume);
}
void AudioManager::Play(const std::string& name, bool music) {
  constexpr float kMusicVolume = 0.8f;
  // Music skips the random pitch, as it loops and should stay in tune.
  if (!music) return Play(name);
  Ref<AudioSource> source = Begin(name);
  if (!source) return;
  source->SetVolume(kMusicVolume);
  source->SetLoop(true);
}
void AudioManager::Play3D(const std::string& name, SceneObject& attachToThis) {
  constexpr float kFarthest = 60;
  Ref<AudioSource> source = Begin(name, &attachToThis);
  if (!source) return;
  source->SetSpatialBlend(1);
  source->SetMaxDistance(kFarthest);
}
void AudioManager::PlayAny(const std::string& name, int count) {
  // The variants are numbered from 0, so "step" can become "step0".
  Play(name + std::to_string(Random::Range(0, count)));
}

// --- Music

void MusicPlayer::Fields(FieldVisitor& f) { f("audioSource", audioSource); }
void MusicPlayer::Apply() { Toolkit::IsMusicOn() ? audioSource->Play() : audioSource->Stop(); }

void MusicSync::Fields(FieldVisitor& f) {
  f("volume", volume), f("crossFadeLength", crossFadeLength), f("tracks", tracks),
      f("delayBeforeFade", delayBeforeFade);
}

void MusicSync::OnCreate() {
  instance_ = this;
  musicEnabled_ = Toolkit::IsMusicOn();
  for (Ref<AudioSource>* channel : {&current_, &next_}) {
    *channel = Owner().Add<AudioSource>();
    (*channel)->SetLoop(true);
    (*channel)->SetPlayOnStart(false);
    (*channel)->SetVolume(volume);
  }
}

void MusicSync::ChangeTrack(int track) {
  if (instance_) instance_->TryChangeTrack(track);
}

void MusicSync::TryChangeTrack(int track) {
  // Nothing to do if the track is already playing or being faded in. During a fade the old track
  // may be asked for again, and is queued.
  if ((track == track_ && !isFading_) || track == toTrack_) return;
  if (track < 0 || track >= static_cast<int>(tracks.size()))
    return Log::Error("Incorrect track number supplied: " + std::to_string(track));
  const Ref<AudioClip>& clip = tracks[static_cast<size_t>(track)];
  // Nothing has played yet, so the first track starts without a fade.
  if (track_ == -1) {
    track_ = track;
    current_->SetClip(clip);
    if (musicEnabled_) current_->Play();
    return;
  }
  if (isFading_) {
    // A later wish replaces an earlier one.
    queued_ = track;
    return;
  }
  toTrack_ = track;
  next_->SetClip(clip);
  next_->SetVolume(0);
  if (musicEnabled_) {
    // Starts where the current track will be after the delay, wrapped to the new clip: at 58
    // seconds, with a delay of 4 and a length of 60, it is 2.
    next_->SetTime(std::fmod(current_->Time() + delayBeforeFade, clip->Length()));
    next_->PlayDelayed(delayBeforeFade);
  }
  delay_ = 0;
  tests_ = 0;
  isFading_ = true;
}

// Both at the same beat; after some tries it doesn't matter.
bool MusicSync::InStep() {
  // Ten mismatches set the position again and wait for another frame; the eleventh lets the fade
  // go on.
  if (current_->TimeSamples() == next_->TimeSamples() || ++tests_ > 10) return true;
  next_->SetTimeSamples(current_->TimeSamples());
  return false;
}

void MusicSync::OnFrame() {
  if (!musicEnabled_ || !isFading_) return;
  delay_ += Time::DeltaTime();
  if (delay_ < delayBeforeFade || !InStep()) return;
  // The two volumes add up to `volume`. With 0.8, a length of 2 seconds and a frame of 0.5, the
  // old track loses 0.2.
  float left = current_->Volume() - Time::DeltaTime() / crossFadeLength * volume;
  current_->SetVolume(left);
  next_->SetVolume(volume - left);
  if (left <= 0) EndFade();
}

void MusicSync::EndFade() {
  current_->Stop();
  std::swap(current_, next_);
  isFading_ = false;
  track_ = std::exchange(toTrack_, -1);
  // Comes last: while isFading_ was still set, the track would just be queued again.
  if (queued_ >= 0) TryChangeTrack(std::exchange(queued_, -1));
}

void MusicSync::OnPause(bool paused) {
  if (paused) return;
  // Read again, since the setting may have changed while the app was away. A source without a clip
  // is left alone.
  musicEnabled_ = Toolkit::IsMusicOn();
  for (const Ref<AudioSource>& channel : {current_, next_})
    if (channel && channel->Clip()) musicEnabled_ ? channel->Play() : channel->Stop();
}

}  // namespace Gizmoro
