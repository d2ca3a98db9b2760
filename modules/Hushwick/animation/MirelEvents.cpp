/*
 * Listens to a mesh animator and plays a sound when the frame it shows has clips. One of the clips
 * is drawn at random, an audio source is found or made on demand, and sounds from neighbouring
 * objects can be stopped first. A second, smaller component plays one fixed clip when it is called
 * by name.
 */
#include "modules/Hushwick/animation/MirelEvents.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"

using namespace engine;

namespace Hushwick {

void MirelEvents::Fields(FieldVisitor& f) {
  f("overrideSoundsInParentsChildren", overrideSoundsInParentsChildren_);
  f("noSounds", noSounds_);
  f("dontOverrideThis", dontOverrideThis_);
}

void MirelEvents::OnMeshAnimatorFrame(MirelEngine::MeshAnimator& animator) {
  if (!animator.Animation || !animator.Animation->Audio) return;
  MeshAudioAsset::Clips clips = animator.Animation->Audio->GetAudioClips(animator.CurrentFrame());
  if (clips.empty()) return;
  MakeAudioSource();
  const Ref<AudioClip>& clip = clips[static_cast<size_t>(GetDifferentRandomIndex(clips))];
  if (!clip) return;
  // Must come before Play: the search starts at the parent, so it can reach this object's own
  // source and stop that too.
  if (overrideSoundsInParentsChildren_) SilenceSiblings();
  MyAudio->SetClip(clip);
  MyAudio->Play();
}

int MirelEvents::GetDifferentRandomIndex(const MeshAudioAsset::Clips& clips) {
  int count = static_cast<int>(clips.size()), index = 0;
  // Draws again until the index differs from the last one; after 1, three clips leave 0 or 2. A
  // single clip skips the loop, which would otherwise never end. The index is remembered across
  // frames, even when their clips differ.
  if (count > 1) do
      index = Random::Range(0, count);
    while (index == previousIndex_);
  return previousIndex_ = index;
}

void MirelEvents::SilenceSiblings() {
  if (!Owner().Parent()) return;
  for (const Ref<AudioSource>& source : Owner().Parent()->GetAllBelow<AudioSource>()) {
    Ref<MirelEvents> events = source->Get<MirelEvents>();
    // Only sources with a MirelEvents on the same object are stopped; other sounds under the
    // parent play on.
    if (events && !events->dontOverrideThis_) source->Stop();
  }
}

void MirelEvents::MakeAudioSource() {
  if (!MyAudio) MyAudio = GetBelow<AudioSource>();
  if (!MyAudio) {
    // These settings are for a new source only. One that was found keeps its own distances and
    // blend.
    MyAudio = Owner().Add<AudioSource>();
    MyAudio->SetRollOff(AudioRollOff::kLinear);
    MyAudio->SetMinDistance(8);
    MyAudio->SetMaxDistance(14);
    MyAudio->SetSpatialBlend(0.75f);
  }
  MyAudio->SetPlayOnStart(false);
  // The source still plays, so its clip and timing behave as usual.
  if (noSounds_) MyAudio->SetVolume(0);
}

void MirelEvents::TurnOffAudio() {
  // Before the first sound there may be no source yet.
  if (MyAudio && MyAudio->IsPlaying()) MyAudio->Stop();
}

void PlaySoundAnimEvent::Fields(FieldVisitor& f) {
  f("ClipToPlay", ClipToPlay);
  f.Operation("PlayAudioClip", this, &PlaySoundAnimEvent::PlayAudioClip);
}

void PlaySoundAnimEvent::PlayAudioClip() {
  Ref<AudioSource> source = Get<AudioSource>();
  // Needs an audio source on the same object and does nothing without one.
  if (!source) return;
  source->SetClip(ClipToPlay);
  source->Play();
}

}  // namespace Hushwick
