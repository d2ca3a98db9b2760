/*
 * Plays one of two sources at a time, crossfades between them at the same position, and mutes and
 * resumes the current one as the app sleeps and wakes. currentSource_ says which of the two
 * counts, and switched_ how far the last crossfade has come; SwitchTrack relies on both to turn
 * round halfway.
 */
#include "modules/Simmerly/sounds/MusicPlayer.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Simmerly {

static constexpr float kUnheard = 0.001f;

void MusicPlayer::Fields(FieldVisitor& f) {
  f("source", source), f("source2", source2), f("FadeOutCurve", FadeOutCurve), f("FadeOutTime", FadeOutTime),
      f("SwitchTime", SwitchTime);
}

void MusicPlayer::OnStart() {
  orgVolume_ = source->Volume();
  currentSource_ = source;
  // Counts as a finished switch, so the first SwitchTrack begins at SwitchTime - SwitchTime = 0.
  switched_ = SwitchTime;
  playMusic_ = Toolkit::IsMusicOn();
  if (playMusic_) source->Play();
}

// --- The app sleeps and wakes

void MusicPlayer::OnPause(bool paused) {
  applicationPaused_ = paused;
  if (paused)
    UpdateMusicState();
  else
    CallAfter(0.1f, Action(this, &MusicPlayer::UpdateMusicState));
}

void MusicPlayer::UpdateMusicState() {
  if (!currentSource_) return;
  playMusic_ = Toolkit::IsMusicOn();
  // The position is noted on going to sleep and set again on waking, so the tune goes on where it
  // was left.
  if (playMusic_ && applicationPaused_) pausePos_ = currentSource_->TimeSamples();
  if (playMusic_ && !applicationPaused_) {
    if (!currentSource_->IsPlaying()) currentSource_->Play();
    currentSource_->SetTimeSamples(pausePos_);
  }
  currentSource_->SetVolume(playMusic_ && !applicationPaused_ ? orgVolume_ : kUnheard);
}

// --- Fades

Routine MusicPlayer::FadeOutCO() {
  for (float t = 0; t < FadeOutTime;) {
    // The step is added before the volume is set, so the last pass has t at or beyond FadeOutTime
    // and reaches the end of the curve.
    t += Time::DeltaTime();
    float volume = (1 - FadeOutCurve(t / FadeOutTime)) * orgVolume_;
    source->SetVolume(volume);
    if (source2) source2->SetVolume(volume);
    co_await NextFrame();
  }
}

// In the middle of a switch it goes back from where that is.
void MusicPlayer::SwitchTrack() {
  if (!source2) return;
  switching_.Stop();
  // With a SwitchTime of 1, a switch stopped at 0.3 goes back from 0.7. The returning source was
  // last at FadeOutCurve(0.7) and resumes from there, so its volume doesn't jump.
  switched_ = SwitchTime - switched_;
  switching_ = StartRoutine(SwitchTrackCO(currentSource_ == source ? source2 : source));
}

Routine MusicPlayer::SwitchTrackCO(Ref<AudioSource> next) {
  // Swapped before the fade, not after it, so that a call in the middle already sees the new
  // source as current and picks the other one.
  Ref<AudioSource> before = std::exchange(currentSource_, next);
  if (playMusic_) next->Play();
  next->SetTime(before->Time());
  while (switched_ < SwitchTime) {
    switched_ = std::min(switched_ + Time::DeltaTime(), SwitchTime);
    before->SetVolume(FadeOutCurve(1 - switched_ / SwitchTime) * orgVolume_);
    next->SetVolume(FadeOutCurve(switched_ / SwitchTime) * orgVolume_);
    co_await NextFrame();
  }
  before->Stop();
}

}  // namespace Simmerly
