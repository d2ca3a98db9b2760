/*
 * Plays short sounds from a pool of sources and background music from a source of its own.
 * playSound lets Choose pick a free Sound, which marks itself busy and frees itself through a
 * routine when its clip has run out. If all are busy, an extra one is made that leaves the pool
 * and is destroyed after playing. The owner's name tells which clip a Sound holds.
 */
#include "modules/Tracklet/sounds/SoundManager.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Tracklet {

constexpr const char* kUnused = "empty";  // the name of a sound that has never played

// --- One sound

void Sound::OnCreate() {
  audioSource = Owner().Add<AudioSource>();
  audioSource->SetPlayOnStart(false);
}
void Sound::SetLoop(bool loop) { audioSource->SetLoop(loop); }

void Sound::playAudioClip(const Clip& clip, float volume, const Vector3& position) {
  if (!clip) return;
  // Choose and playSound compare this name with a clip's name to find a source that is already
  // loaded.
  Owner().SetName(clip->Name());
  audioSource->SetClip(clip);
  play(volume, position);
}
void Sound::play(float volume, const Vector3& position) {
  available = false;
  Owner().SetPosition(position);
  audioSource->SetVolume(volume);
  audioSource->Play();
  StartRoutine(End(), "End");
}

Routine Sound::End() {
  constexpr float kAfter = 0.1f;
  // The source is held a little past the clip's end: a clip of 2 seconds frees it after 2.1.
  co_await Seconds(audioSource->Clip()->Length() + kAfter);
  available = true;
  if (destroyAfterPlay) destroySelf();
}

void Sound::stop() {
  audioSource->Stop();
  destroySelf();
}
void Sound::destroySelf() {
  // Out of the list first, so that Choose can't hand out a Sound whose object is going away.
  if (manager) manager->removeSound(*this);
  Destroy(&Owner());
}
void Sound::fadeOutAndStop(float duration) {
  StartRoutine(AudioSourceExtensions::fadeOut(audioSource, duration, {this, &Sound::stop}));
}

// Falls in a straight line from the volume at the start: 0.8 over 2 seconds loses 0.4 a second.
// The clamp makes it reach exactly 0, which ends the loop. onComplete also runs when the source
// has gone in the meantime.
Routine AudioSourceExtensions::fadeOut(Ref<AudioSource> audioSource, float duration, Action onComplete) {
  const float from = audioSource->Volume();
  while (audioSource && audioSource->Volume() > 0) {
    audioSource->SetVolume(std::max(0.f, audioSource->Volume() - Time::DeltaTime() * from / duration));
    co_await NextFrame();
  }
  if (onComplete) onComplete();
}

// --- All of them

void So::OnCreate() {
  // The first one stays; a later one removes itself before it has made any sources.
  if (und) return Destroy(&Owner());
  und = this;
  Toolkit::Visit::Keep(Owner());
  for (int i = 0; i < initialCapacity; ++i) soundList_.push_back(Make());
}

Ref<Sound> So::Make() {
  Ref<Sound> made = SceneObject::Create(kUnused, &Owner())->Add<Sound>();
  made->manager = this;
  return made;
}

// The one that has this sound already; or else one that has none yet; or else the last that is free.
Ref<Sound> So::Choose(const Clip& clip) {
  Ref<Sound> chosen;
  for (const Ref<Sound>& sound : soundList_) {
    if (!sound->available) continue;
    if (sound->OwnerName() == clip->Name()) return sound;
    // Once an unused one is chosen it stays chosen; until then each free one replaces the one
    // before.
    if (!chosen || chosen->OwnerName() != kUnused) chosen = sound;
  }
  if (chosen) return chosen;
  chosen = soundList_.emplace_back(Make());
  chosen->destroyAfterPlay = true;
  return chosen;
}

Ref<Sound> So::playSound(const Clip& clip, float volume, const Vector3& position) {
  if (!clip) return {};
  Ref<Sound> sound = Choose(clip);
  if (sound->OwnerName() == clip->Name())
    sound->play(volume, position);
  else
    sound->playAudioClip(clip, volume, position);
  return sound;
}

void So::playBGMusic(const Clip& clip, float volume, bool loop) {
  // Not in soundList_, so short sounds can never take the music's source.
  if (!bgSound_) bgSound_ = Make();
  bgSound_->SetLoop(loop);
  bgSound_->playAudioClip(clip, volume, {});
}
void So::removeSound(const Sound& sound) {
  std::erase_if(soundList_, [&sound](const Ref<Sound>& one) { return one.Get() == &sound; });
}

void So::OnPause(bool paused) {
  if (!bgSound_) return;
  if (paused) {
    // The place is noted on pausing and set again after Play. The flag is cleared on the way back,
    // so a second resume without a pause doesn't start the music anew.
    audioWasPlaying_ = bgSound_->audioSource->IsPlaying();
    audioTime_ = bgSound_->audioSource->Time();
  } else if (std::exchange(audioWasPlaying_, false)) {
    bgSound_->audioSource->Play();
    bgSound_->audioSource->SetTime(audioTime_);
  }
}

}  // namespace Tracklet
