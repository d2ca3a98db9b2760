#pragma once
// Plays the sounds of a flip-book, each with its frame. Animators add it by themselves.
#include "engine/audio/AudioSource.h"
#include "modules/Hushwick/animation/MeshAnimator.h"

namespace Hushwick {

class MirelEvents : public engine::Component, public IMeshAnimatorDelegate {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnMeshAnimatorFrame(MirelEngine::MeshAnimator& animator) override;
  void OnMeshAnimatorPlay(MirelEngine::MeshAnimator&) override {}
  void OnMeshAnimatorStop(MirelEngine::MeshAnimator&) override {}

  void MakeAudioSource();
  int GetDifferentRandomIndex(const MeshAudioAsset::Clips& clips);  // never the same twice in a row
  void TurnOffAudio();
  engine::Ref<engine::AudioSource> MyAudio;

 private:
  void SilenceSiblings();
  bool overrideSoundsInParentsChildren_ = false;  // a sound stops those of the objects beside it
  bool noSounds_ = false;                         // plays them unheard
  bool dontOverrideThis_ = false;                 // isn't stopped by those beside it
  int previousIndex_ = -1;
};

// For events in clips.
class PlaySoundAnimEvent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void PlayAudioClip();

 private:
  engine::Ref<engine::AudioClip> ClipToPlay;
};

}  // namespace Hushwick
