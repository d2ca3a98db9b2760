/*
 * Holds two small players: one alternates two sources and two clips, scheduling each a second
 * before it is due, and the other plays its source's clip when something enters its trigger.
 */
#include "modules/Drivlo/music/SoundPlayers.h"

#include "engine/audio/AudioMixer.h"
#include "engine/core/Log.h"

using namespace engine;

namespace Drivlo {

void PlayScheduled::Fields(FieldVisitor& f) {
  f("m_Bpm", bpm), f("m_NumBeatsPerSegment", numBeatsPerSegment), f("m_Clips", clips), f("m_Volume", volume_);
}

void PlayScheduled::OnStart() {
  for (Ref<AudioSource>& source : audioSources) {
    source = SceneObject::Create("Player", &Owner())->Add<AudioSource>();
    source->SetVolume(volume_);
  }
  nextEventTime = AudioClock::Now() + 2;
  // flip picks clip 0 or 1, so with fewer than two clips it stays silent.
  running = clips.size() >= 2;
}

void PlayScheduled::OnFrame() {
  if (!running || AudioClock::Now() + 1 <= nextEventTime) return;
  const auto turn = static_cast<size_t>(flip);
  audioSources[flip]->SetClip(clips[turn]);
  audioSources[flip]->PlayScheduled(nextEventTime);
  Log::Info("Scheduled source " + std::to_string(flip) + " to start at time " +
            std::to_string(nextEventTime));
  // Adding the clip's length, not reading the clock again, keeps late frames from opening gaps.
  nextEventTime += clips[turn]->Length();
  flip = 1 - flip;
}

void QVSimpleSoundPlayer::OnStart() {
  source_ = Get<AudioSource>();
  if (!source_) Log::Warning("No audio source attached to this object! " + Owner().Path());
}
void QVSimpleSoundPlayer::OnTriggerEnter(Collider3D&) {
  if (source_ && source_->Clip()) source_->PlayOneShot(source_->Clip());
}

}  // namespace Drivlo
