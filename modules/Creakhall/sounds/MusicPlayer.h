#pragma once
// The house's music, and what is heard between two corridors while it is dark.
#include "toolkit/sound/MusicPlayer.h"

namespace Creakhall {

using Toolkit::MusicLoop;
using Toolkit::MusicPlayer;

// Beside the music player.
class DoorMusic : public Toolkit::SingleBehaviour<DoorMusic, Toolkit::SinglePolicy::kHolderClears> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("doorTransitioningLoop", doorTransitioningLoop); }
  void OnStart() override;
  void OnFrame() override;
  void StartTransitioningLoop(bool doFastFade);
  void StopTransitioningLoop() { playTransitioningLoop_ = false; }

 private:
  std::vector<engine::Ref<engine::AudioClip>> doorTransitioningLoop;  // take turns
  engine::Ref<engine::AudioSource> transitionLoopAudioSource_;
  size_t doorTransitioningLoopIndex_ = 0;
  bool playTransitioningLoop_ = false, transitionLoopFastFadeOut_ = false;
  float transitioningLoopVolume_ = 0;
};

}  // namespace Creakhall
