/*
 * Plays one source, fades it and notices its end. Play sets a flag, OnFrame waits until the source
 * no longer plays, then calls the delegate and hands the player back through Cleanup. The fade
 * routine also serves the manager, which passes its own setter.
 */
#include "framework/play/sounds/AudioPlayer.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "framework/base/curves/Easing.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace MirelAudio {

static constexpr const char* kFade = "RunFadeVolume";

Routine RunVolumeFade(VolumeFadeParameters p, engine::Delegate<void(float)> setVolume, AudioPlayer* player) {
  int rate = Time::TargetFrameRate() < 1 ? 60 : Time::TargetFrameRate();
  // At 60 frames a second and 0.5 seconds the step is 1/30, so the fade takes about 30 frames.
  // Without a duration it is 1: From now, To on the next frame.
  float step = p.Duration > 0 ? 1 / (static_cast<float>(rate) * p.Duration) : 1;
  setVolume(p.From);
  for (float t = 0; t < 1;) {
    co_await NextFrame();
    t = Clamp01(t + step);
    setVolume(MirelEasing::Quadratic::EaseInOut(p.From, p.To, t));
  }
  p.Completion(player);
}

AudioSource& AudioPlayer::Source() {
  if (!m_Source) m_Source = Owner().Get<AudioSource>();
  if (!m_Source) {
    m_Source = Owner().Add<AudioSource>();
    m_Source->SetPlayOnStart(false);
  }
  return *m_Source;
}

void AudioPlayer::Play() {
  StopRoutine(kFade);
  Source().Play();
  PlaybackCompleteEnabled = true;
}

void AudioPlayer::Stop(bool cleanup) {
  if (IsPlaying()) {
    Source().Stop();
    // A stop by hand isn't an end, so OnFrame mustn't report it.
    PlaybackCompleteEnabled = false;
  }
  if (cleanup) Cleanup();
}

void AudioPlayer::FadeVolume(float from, float to, float duration, Delegate completion) {
  if (!Owner().IsActive()) return;
  StopRoutine(kFade);
  StartRoutine(RunVolumeFade({from >= 0 ? from : Volume(), to, duration, std::move(completion)},
                             {this, &AudioPlayer::SetVolume}, this),
               kFade);
}

void AudioPlayer::ResetAudioSource() {
  // Without cleanup, which would lead back here through the pool.
  Stop(false);
  AudioSource& source = Source();
  source.SetClip(nullptr);
  source.SetPlayOnStart(false);
  source.SetLoop(false);
  source.SetPan(0);
  source.SetPitch(1);
  source.SetSpatialBlend(0);
  source.SetVolume(1);
}

void AudioPlayer::Cleanup() {
  // First, so that a fade doesn't go on changing a pooled source.
  StopAllRoutines();
  if (DontPool) return;
  if (Ref<AudioManager> manager = AudioManager::Instance())
    manager->PoolAudioPlayer(*this);
  else
    Destroy(&Owner());
}

void AudioPlayer::OnPlaybackComplete() {
  PlaybackCompleteDelegate(this);
  Cleanup();
}

void AudioPlayer::OnFrame() {
  if (ApplicationIsPaused || !PlaybackCompleteEnabled || IsPlaying()) return;
  // Cleared before the callback, so a DontPool player started again from it keeps the flag that
  // Play sets.
  PlaybackCompleteEnabled = false;
  OnPlaybackComplete();
}

}  // namespace MirelAudio
