/*
 * Plays a loop while one corridor gives way to the next, as loud as the transition is far along.
 * StartTransitioningLoop picks a clip and starts it. OnFrame then moves the volume, and stops the
 * source once it has faded out after StopTransitioningLoop.
 */
#include "modules/Creakhall/sounds/MusicPlayer.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/game/LevelManager.h"

using namespace engine;

namespace Creakhall {

void DoorMusic::OnStart() {
  transitionLoopAudioSource_ = Owner().Add<AudioSource>();
  transitionLoopAudioSource_->SetPlayOnStart(false);
  transitionLoopAudioSource_->SetVolume(0);
  transitionLoopAudioSource_->SetLoop(true);
}

void DoorMusic::StartTransitioningLoop(bool doFastFade) {
  // Both flags are set before the early return, so a call during a fade out makes the running clip
  // swell again.
  playTransitioningLoop_ = true;
  transitionLoopFastFadeOut_ = doFastFade;
  if (doorTransitioningLoop.empty() || transitionLoopAudioSource_->IsPlaying()) return;
  const Ref<AudioClip>& clip = doorTransitioningLoop[doorTransitioningLoopIndex_];
  // With three clips the turns go 0, 1, 2, 0.
  doorTransitioningLoopIndex_ = (doorTransitioningLoopIndex_ + 1) % doorTransitioningLoop.size();
  transitionLoopAudioSource_->SetClip(clip);
  transitionLoopAudioSource_->SetPitch(Random::Range(0.95f, 1.02f));
  transitionLoopAudioSource_->Play();
  // The start is at least 0.1 seconds before the end; a shorter clip starts at 0.
  transitionLoopAudioSource_->SetTime(Random::Range(0.0f, std::max(0.0f, clip->Length() - 0.1f)));
}

void DoorMusic::OnFrame() {
  static constexpr float kTransitionMusicVolume = 0.9f;
  const float seconds = Time::DeltaTime();
  const Ref<LevelManager>& levels = LevelManager::Instance();
  if (playTransitioningLoop_ && levels) {
    transitioningLoopVolume_ +=
        (kTransitionMusicVolume * levels->GetTransitionAmount() - transitioningLoopVolume_) *
        Clamp01(4 * seconds);
  } else if (transitioningLoopVolume_ > 0) {
    // From 0.9 the fast fade takes about 0.7 seconds, the slow one 3.
    transitioningLoopVolume_ -= seconds * (transitionLoopFastFadeOut_ ? 1.3f : 0.3f);
    if (transitioningLoopVolume_ <= 0) transitionLoopAudioSource_->Stop();
  }
  const Ref<MusicPlayer>& music = MusicPlayer::Instance();
  transitionLoopAudioSource_->SetVolume(std::max(0.0f, transitioningLoopVolume_) *
                                        (music ? music->SwitchVolume() : 0));
}

}  // namespace Creakhall
