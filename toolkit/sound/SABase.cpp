/*
 * Holds the settings that effects and loops share, draws clips, pitches and volumes from them, and
 * writes the result to an audio source. Configure is the step before a play; it is given the clip
 * and doesn't choose one itself.
 */
#include "toolkit/sound/SABase.h"

#include "engine/core/Random.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Toolkit {

void SABase::Fields(FieldVisitor& f) {
  f("Clips", Clips), f("Priority", Priority), f("PitchOffset", PitchOffset), f("RandomPitch", RandomPitch);
  f("PitchRange", PitchRange), f("BaseVolume", BaseVolume), f("RandomVolume", RandomVolume);
  f("VolumeRange", VolumeRange), f("Pan", Pan), f("Is3dSound", Is3dSound),
      f("VolumeRooloffMode", VolumeRooloffMode);
  f("Distance", Distance), f("SpatialBlend", SpatialBlend), f("Spread", Spread), f("mixerGroup", mixerGroup);
}

void SAEffect::Fields(FieldVisitor& f) {
  SABase::Fields(f);
  f("Delay", Delay), f("DontOverride", DontOverride);
}

void SALoop::Fields(FieldVisitor& f) {
  SABase::Fields(f);
  f("LoopFallOff", LoopFallOff), f("LoopFallIn", LoopFallIn),
      f("ContinueFromLastPosition", ContinueFromLastPosition);
}

float SABase::Random(Vector2 range) { return engine::Random::Range(range.x, range.y); }

Ref<AudioClip> SABase::GetRandomClip() {
  if (Clips.size() < 2) return GetClipByIndex(0);
  // Clips are drawn from a copy of the list that shrinks with each draw and is filled again when
  // empty. Three clips thus come in some order before one repeats, though the last of a round may
  // also open the next.
  if (UnusedClips.empty()) UnusedClips = Clips;
  auto drawn = UnusedClips.begin() + engine::Random::Range(0, static_cast<int>(UnusedClips.size()));
  Ref<AudioClip> clip = *drawn;
  UnusedClips.erase(drawn);
  return clip;
}

Ref<AudioClip> SABase::GetClipByIndex(int index) const {
  if (Clips.empty()) return nullptr;
  // With several clips an index outside the list throws, a negative one too, as the cast makes it
  // huge.
  return Clips.size() == 1 ? Clips[0] : Clips.at(static_cast<size_t>(index));
}

// The offset is added to a random pitch as well: 1.05 drawn and an offset of 0.1 give 1.15.
float SABase::GetPitch() const { return (RandomPitch ? Random(PitchRange) : 1) + PitchOffset; }

void SABase::Configure(AudioSource& source, const Ref<AudioClip>& clip, bool loop, float volume,
                       float pitch) const {
  // Every setting is written each time, so a source that played another sound keeps nothing of it.
  source.SetClip(clip);
  source.SetLoop(loop);
  source.SetPriority(Priority);
  source.SetPitch(pitch == kOwnPitch ? GetPitch() : pitch);
  // The factors multiply: a base of 0.5, 0.8 drawn and a volume of 0.5 give 0.2.
  source.SetVolume(BaseVolume * (RandomVolume ? Random(VolumeRange) : 1) * volume);
  source.SetRollOff(VolumeRooloffMode);
  source.SetMinDistance(Distance.x);
  source.SetMaxDistance(Distance.y);
  source.SetSpatialBlend(Is3dSound ? SpatialBlend : 0);
  source.SetSpread(Spread);
  source.SetPan(Pan);
  source.SetGroup(mixerGroup);
}

void SAEffect::Play() { VezaraVeved::Instance()->PlayEffect(this); }
void SAEffect::Play(const Vector3& position) { VezaraVeved::Instance()->PlayEffect(this, position); }

}  // namespace Toolkit
