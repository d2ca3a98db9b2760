/*
 * Chooses music by realm and camera height, and crossfades between two looping sources: source_
 * for the current clip, fadeFrom_ for the old one. With music on, Tick follows an order of
 * priority: a fade-out, then standing still while Jellies is covered, then a crossfade, and last
 * the choice of a clip and the beat. Both kinds of fade share fadeStartTime_, which is why
 * fadeOutDuration_ is tested before IsFading. Setup has to run before Tick, as it creates the
 * sources.
 */
#include "modules/Jiggum/sounds/MusicManager.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

// Without a stored setting the default of 0 means no music.
static bool IsMusicOn() { return Preferences::GetInt("vlm_music_enabled", 0) != 0; }

void RealmMusic::Fields(FieldVisitor& f) {
  f("SpaceMusic", SpaceMusic), f("SkyMusic", SkyMusic), f("NormalMusic", NormalMusic);
  f("UndergroundMusic", UndergroundMusic), f("DanceMusic", DanceMusic);
  f("SpaceMusicLowerBound", SpaceMusicLowerBound), f("SkyMusicLowerBound", SkyMusicLowerBound);
  f("NormalMusicLowerBound", NormalMusicLowerBound);
}

const Ref<AudioClip>& RealmMusic::At(float height) const {
  // Tested from the top, so the bounds have to descend. With 60, 14 and -4, a height of exactly 14
  // gives NormalMusic.
  return height > SpaceMusicLowerBound    ? SpaceMusic
         : height > SkyMusicLowerBound    ? SkyMusic
         : height > NormalMusicLowerBound ? NormalMusic
                                          : UndergroundMusic;
}

void MusicManager::Fields(FieldVisitor& f) {
  f("m_Outside", m_Outside), f("m_Inside", m_Inside), f("m_Volume", m_Volume);
  f("m_CrossfadeTime", m_CrossfadeTime);
}

void MusicManager::Setup() {
  volume_ = m_Volume;
  for (Ref<AudioSource>* source : {&source_, &fadeFrom_}) {
    *source = Owner().Add<AudioSource>();
    (*source)->SetLoop(true);
    (*source)->SetVolume(m_Volume);
  }
  musicEnabled_ = IsMusicOn();
}

void MusicManager::StopAll() {
  source_->Stop();
  fadeFrom_->Stop();
  fadeStartTime_ = fadeOutDuration_ = -1;
}

void MusicManager::LoadForRealm(bool inside) {
  inside_ = inside;
  // Before Setup there is no source yet; then only the realm is noted.
  if (source_) StopAll();
}

void MusicManager::OnPause(bool paused) {
  if (paused || !source_) return;
  musicEnabled_ = IsMusicOn();
  if (!musicEnabled_) StopAll();
}

void MusicManager::SetCurrentSourceVolume(float volume) { volume_ = Clamp(volume, 0.0f, m_Volume); }

void MusicManager::Tick() {
  if (!musicEnabled_) return;
  if (fadeOutDuration_ > 0) return FadeOut();
  if (Jellies::IsCovered()) return;
  if (IsFading()) return Crossfade();
  source_->SetVolume(volume_);
  Select();
  UpdateBeat();
}

// --- Which one

void MusicManager::Select() {
  const RealmMusic& music = inside_ ? m_Inside : m_Outside;
  // The exchange uses up the request, so the dance lasts only while a new one arrives before each
  // Select.
  if (std::exchange(shouldPlayDanceMusic_, false) && music.DanceMusic) {
    if (source_->Clip() != music.DanceMusic) {
      lastBeatTime_ = Time::Now();
      // Beat 0 counts as seen when the dance cuts in, so the first one reported is beat 1.
      numberOfBeats_ = 0;
    }
    return PlayClip(music.DanceMusic, false);
  }
  if (const Ref<AudioClip>& clip = music.At(GameCamera::Instance()->Position().y)) PlayClip(clip, true);
}

// The new one takes over at the same place, so that all keep in step. The dance cuts in.
void MusicManager::PlayClip(const Ref<AudioClip>& clip, bool keepPosition) {
  if (clip == source_->Clip()) {
    if (!source_->IsPlaying()) source_->Play();
    return;
  }
  // Read before the swap, since afterwards source_ is the other source, with its own position.
  const int position = keepPosition && source_->Clip() ? source_->TimeSamples() : 0;
  if (keepPosition && source_->Clip()) {
    std::swap(source_, fadeFrom_);
    fadeStartTime_ = Time::Now();
    source_->SetVolume(0);
  }
  source_->SetClip(clip);
  source_->SetTimeSamples(position % std::max(1, clip->Samples()));
  source_->Play();
}

// --- Fading

void MusicManager::Crossfade() {
  const float share = static_cast<float>(Time::Now() - fadeStartTime_) / m_CrossfadeTime;
  source_->SetVolume(volume_ * Clamp01(share));
  fadeFrom_->SetVolume(volume_ * (1 - Clamp01(share)));
  if (share <= 0.99f) return;
  fadeFrom_->Stop();
  source_->SetVolume(volume_);
  fadeStartTime_ = -1;
}

void MusicManager::StartFadeOut(float duration) {
  // Tick takes only a positive duration for a fade-out. Both volumes are noted below, so one that
  // interrupts a crossfade goes down from where each source stands.
  if (duration <= 0) return;
  fadeOutDuration_ = duration;
  fadeStartTime_ = Time::Now();
  fadeOutSourceStartVolume_ = source_->Volume();
  fadeOutFadeFromStartVolume_ = fadeFrom_->Volume();
}

void MusicManager::FadeOut() {
  const float share = static_cast<float>(Time::Now() - fadeStartTime_) / fadeOutDuration_,
              left = 1 - Clamp01(share);
  source_->SetVolume(fadeOutSourceStartVolume_ * left);
  fadeFrom_->SetVolume(fadeOutFadeFromStartVolume_ * left);
  if (share > 0.99f) StopAll();
}

// --- The beat of the dance

void MusicManager::UpdateBeat() {
  const Ref<AudioClip>& dance = (inside_ ? m_Inside : m_Outside).DanceMusic;
  isOnBeat_ = false;
  if (!dance || source_->Clip() != dance) return;
  const float beats = source_->Time() / TimeBetweenBeats;
  const int beat = static_cast<int>(beats);
  // Any change of number is a beat, also the fall back to 0 when the clip loops.
  if (std::exchange(numberOfBeats_, beat) == beat) return;
  isOnBeat_ = true;
  // The beat began a little before this frame. At 1.1 seconds beats is about 2.145, so beat 2 is
  // dated back by about 0.074 seconds.
  lastBeatTime_ = Time::Now() - static_cast<double>((beats - std::floor(beats)) * TimeBetweenBeats);
}

float MusicManager::TimeSinceLastBeat() const {
  const Ref<AudioClip>& dance = (inside_ ? m_Inside : m_Outside).DanceMusic;
  return musicEnabled_ && dance && source_->Clip() == dance ? static_cast<float>(Time::Now() - lastBeatTime_)
                                                            : 0;
}

}  // namespace Jiggum
