/*
 * Turns the playing position of a song into OnBeat calls, to which BeatButton listens to time its
 * pulse. OnFrame passes sample positions to Advance, which reports at most one beat a call.
 */
#include "modules/Jiggum/title/MusicBeats.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Jiggum {

void MusicBeats::Fields(FieldVisitor& f) {
  f("m_AudioSource", m_AudioSource), f("m_LoopsInSong", m_LoopsInSong), f("m_BeatsInLoop", m_BeatsInLoop);
}

void MusicBeats::OnFrame() {
  if (m_AudioSource && m_AudioSource->IsPlaying() && m_AudioSource->Clip())
    Advance(m_AudioSource->TimeSamples(), m_AudioSource->Clip()->Samples());
}

void MusicBeats::Advance(int sample, int samples) {
  const int loop = samples / m_LoopsInSong, beat = loop / m_BeatsInLoop;
  if (beat <= 0) return;
  const int before = std::exchange(time_, sample % loop);
  // currentBeat_ is the next beat due. In a loop of 400 samples with 4 beats, beat 3 comes at 300
  // and leaves currentBeat_ at 4; position 400 is never reached, so the jump back to the start
  // brings beat 0.
  const bool wrapped = time_ < before && currentBeat_ == m_BeatsInLoop;
  if (!wrapped && time_ < beat * currentBeat_) return;
  currentBeat_ %= m_BeatsInLoop;
  OnBeat(currentBeat_++);
}

void MusicBeats::Reset(float delay) {
  StopAllRoutines();
  StartRoutine(Restart(delay));
}
Routine MusicBeats::Restart(float delay) {
  m_AudioSource->Stop();
  co_await Seconds(delay);
  currentBeat_ = time_ = 0;
  m_AudioSource->Play();
}

void BeatButton::Fields(FieldVisitor& f) {
  f("m_MusicBeats", m_MusicBeats), f("m_BeatScaleCurve", m_BeatScaleCurve), f("m_BeatLength", m_BeatLength);
}

void BeatButton::OnStart() {
  size_ = Owner().LocalScale();
  m_MusicBeats->OnBeat.Add(this, &BeatButton::OnBeat);
}

void BeatButton::OnBeat(int currentBeat) {
  // Beats 1, 5, 9 and so on restart the pulse.
  if (currentBeat % 4 == 1) timer_ = 0;
}

void BeatButton::OnFrame() {
  timer_ += Time::DeltaTime();
  Owner().SetLocalScale(size_ * (1 + m_BeatScaleCurve(timer_ / m_BeatLength)));
}

}  // namespace Jiggum
