/*
 * Runs one audio source, for a single effect or for a loop that has to be asked for again and
 * again. Starting, stopping and fading each end the routines before them, so an old delay or fade
 * can't disturb a new play. A loop's volume is worked out late in every frame from its age and
 * from the time since it was last asked for; when that takes too long, the source goes back to the
 * player.
 */
#include "toolkit/sound/SASource.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Toolkit {

void SASource::Play() {
  StopAllRoutines();
  const Ref<AudioClip>& clip = Source->Clip();
  bool resumes = CurrentLoop && CurrentLoop->ContinueFromLastPosition && clip && clip->Length() > 0;
  // The remainder keeps the position inside the clip, which may be shorter than the last: 7.5 in a
  // clip of 3 seconds becomes 1.5.
  Source->SetTime(resumes ? std::fmod(lastEndingPosition_, clip->Length()) : 0);
  Source->Play();
}

void SASource::PlayDelayed(float delay) { StartRoutine(PlayAfter(delay)); }

Routine SASource::PlayAfter(float delay) {
  co_await Seconds(delay);
  Play();
}

void SASource::Stop() {
  StopAllRoutines();
  Source->SetVolume(0);
  lastEndingPosition_ = Source->Time();
}

void SASource::FadeOut(float duration) {
  StopAllRoutines();
  StartRoutine(Fade(duration));
}

Routine SASource::Fade(float duration) {
  float volume = Source->Volume();
  // Over 1 second from 0.8, with frames of 0.25, the volume goes 0.6, 0.4, 0.2 and then 0. A
  // duration of 0 skips the loop and silences at once.
  for (float elapsed = Time::DeltaTime(); elapsed < duration; elapsed += Time::DeltaTime()) {
    Source->SetVolume((1 - elapsed / duration) * volume);
    co_await NextFrame();
  }
  Source->SetVolume(0);
  Source->Stop();
  Source->SetClip(nullptr);
}

bool SASource::IsDone() const {
  const Ref<AudioClip>& clip = Source->Clip();
  return !clip || Source->Time() >= clip->Length() || (Source->Time() <= 0 && !Source->IsPlaying());
}

// --- Loops

void SASource::StartLoop(const Ref<SALoop>& loop) {
  CurrentLoop = loop;
  // The source must have its volume by now, as the fades are shares of it. CurrentLoop is set
  // first because Play looks at it.
  LoopBaseVolume = Source->Volume();
  VolumeMultiplier = 1;
  UseFallOff = true;
  FirstLoopTime = LastLoopTime = Time::Now();
  Play();
}

void SASource::OnLateFrame() {
  if (PlayingLoop()) RunLoop();
  if (panTrackingTransform) Track();
}

void SASource::RunLoop() {
  auto unasked = static_cast<float>(Time::Now() - LastLoopTime);
  auto age = static_cast<float>(Time::Now() - FirstLoopTime);
  const SALoop& loop = *CurrentLoop;
  if (unasked > loop.LoopFallOff) {
    // Noted before the source is given back, for a loop that continues from there.
    lastEndingPosition_ = Source->Time();
    player_->ReturnLoopSource(*this);
  } else if (UseFallOff) {
    // A time of 0 means no fade and avoids dividing by it. With both times 0.2, an age of 0.1 and
    // 0.05 unasked give 0.5 and 0.75, so 0.375 of the volume.
    float in = loop.LoopFallIn > 0 ? std::min(age / loop.LoopFallIn, 1.0f) : 1;
    float out = loop.LoopFallOff > 0 ? 1 - unasked / loop.LoopFallOff : 1;
    Source->SetVolume(VolumeMultiplier * LoopBaseVolume * in * out);
  }
}

void SASource::Track() {
  if (Source->IsPlaying())
    Source->SetPan(VezaraVeved::GetPan(panTrackingTransform->Position(), *player_->mainCamera));
  else
    panTrackingTransform = nullptr;
}

}  // namespace Toolkit
