#include "modules/Creakhall/sounds/MusicPlayer.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/house/LevelManager.h"

using namespace engine;

namespace Creakhall {

void DoorMusic::OnStart() {
  _transitionLoopAudioSource = Owner().Add<AudioSource>();
  _transitionLoopAudioSource->SetPlayOnStart(false);
  _transitionLoopAudioSource->SetVolume(0);
  _transitionLoopAudioSource->SetLoop(true);
}

void DoorMusic::StartTransitioningLoop(bool doFastFade) {
  _playTransitioningLoop = true;
  _transitionLoopFastFadeOut = doFastFade;
  if (doorTransitioningLoop.empty() || _transitionLoopAudioSource->IsPlaying()) return;
  const Ref<AudioClip>& clip = doorTransitioningLoop[_doorTransitioningLoopIndex];
  _doorTransitioningLoopIndex = (_doorTransitioningLoopIndex + 1) % doorTransitioningLoop.size();
  _transitionLoopAudioSource->SetClip(clip);
  _transitionLoopAudioSource->SetPitch(Random::Range(0.95f, 1.02f));
  _transitionLoopAudioSource->Play();
  _transitionLoopAudioSource->SetTime(Random::Range(0.0f, std::max(0.0f, clip->Length() - 0.1f)));
}

void DoorMusic::OnFrame() {
  static constexpr float kTransitionMusicVolume = 0.9f;
  const float seconds = Time::DeltaTime();
  const Ref<LevelManager>& levels = LevelManager::Instance();
  if (_playTransitioningLoop && levels) {
    _transitioningLoopVolume +=
        (kTransitionMusicVolume * levels->GetTransitionAmount() - _transitioningLoopVolume) *
        Clamp01(4 * seconds);
  } else if (_transitioningLoopVolume > 0) {
    _transitioningLoopVolume -= seconds * (_transitionLoopFastFadeOut ? 1.3f : 0.3f);
    if (_transitioningLoopVolume <= 0) _transitionLoopAudioSource->Stop();
  }
  const Ref<MusicPlayer>& music = MusicPlayer::Instance();
  _transitionLoopAudioSource->SetVolume(std::max(0.0f, _transitioningLoopVolume) *
                                        (music ? music->SwitchVolume() : 0));
}

}  // namespace Creakhall
