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
  void StopTransitioningLoop() { _playTransitioningLoop = false; }

 private:
  std::vector<engine::Ref<engine::AudioClip>> doorTransitioningLoop;  // take turns
  engine::Ref<engine::AudioSource> _transitionLoopAudioSource;
  size_t _doorTransitioningLoopIndex = 0;
  bool _playTransitioningLoop = false, _transitionLoopFastFadeOut = false;
  float _transitioningLoopVolume = 0;
};

}  // namespace Creakhall
