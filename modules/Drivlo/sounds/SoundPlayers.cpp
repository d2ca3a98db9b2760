/*
 * Plays sounds without being asked by other code: one component alternates two clips on two
 * sources, booked ahead on the audio clock, and the other plays its source's clip whenever
 * something enters its trigger.
 */
#include "modules/Drivlo/sounds/SoundPlayers.h"

#include "engine/audio/AudioMixer.h"
#include "engine/core/Log.h"

using namespace engine;

namespace Drivlo {

void PlayScheduled::Fields(FieldVisitor& f) {
  f("m_Bpm", bpm), f("m_NumBeatsPerSegment", numBeatsPerSegment), f("m_Clips", clips), f("m_Volume", volume_);
}

void PlayScheduled::OnStart() {
  for (Ref<AudioSource>& source : audioSources_) {
    source = SceneObject::Create("Player", &Owner())->Add<AudioSource>();
    source->SetVolume(volume_);
  }
  nextEventTime_ = AudioClock::Now() + 2;
  // OnFrame uses clips 0 and 1, so with fewer it stays silent.
  running_ = clips.size() >= 2;
}

void PlayScheduled::OnFrame() {
  // Books each clip a second ahead, while the other source may still be playing.
  if (!running_ || AudioClock::Now() + 1 <= nextEventTime_) return;
  const auto turn = static_cast<size_t>(flip_);
  audioSources_[flip_]->SetClip(clips[turn]);
  audioSources_[flip_]->PlayScheduled(nextEventTime_);
  Log::Info("Scheduled source " + std::to_string(flip_) + " to start at time " +
            std::to_string(nextEventTime_));
  // The next clip starts exactly where this one ends.
  nextEventTime_ += clips[turn]->Length();
  flip_ = 1 - flip_;
}

void QVSimpleSoundPlayer::OnStart() {
  source_ = Get<AudioSource>();
  if (!source_) Log::Warning("No audio source attached to this object! " + Owner().Path());
}
void QVSimpleSoundPlayer::OnTriggerEnter(Collider3D&) {
  if (source_ && source_->Clip()) source_->PlayOneShot(source_->Clip());
}

}  // namespace Drivlo
