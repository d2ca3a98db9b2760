#include "modules/Periodo/sounds/AudioManager.h"

#include "modules/Periodo/game/Load.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Periodo {

Ref<AudioManager> AudioManager::instance() {
  if (!instance_) {
    instance_ = SceneObject::Create("AudioManager")->Add<AudioManager>();
    Toolkit::Visit::Keep(instance_->Owner());
  }
  return instance_;
}

void AudioManager::OnCreate() {
  for (size_t i = 0; i < numberOfSources; ++i) {
    sources_.push_back(Owner().Add<AudioSource>());
    sources_.back()->SetPlayOnStart(false);
  }
}

Ref<AudioSource> AudioManager::PlayAndForget(const std::string& clip, float pitch, float volume) {
  Ref<AudioSource> source = sources_[currentSource_];
  currentSource_ = (currentSource_ + 1) % sources_.size();
  source->Stop();
  source->SetClip(Pooled(clip));
  source->SetPitch(pitch);
  source->SetVolume(volume);
  if (source->Clip()) source->Play();
  return source;
}

void AudioManager::PlayWithDelay(const std::string& clip, float seconds) {
  instance()->CallAfter(seconds, Action([clip] { Play(clip); }));
}

Ref<AudioClip> AudioManager::LoadClip(const std::string& clip) {
  return Load<AudioClip>("Audio/" + clip + ".tune");
}

Ref<AudioClip> AudioManager::Pooled(const std::string& clip) {
  auto found = clipPool_.find(clip);
  if (found == clipPool_.end()) found = clipPool_.emplace(clip, LoadClip(clip)).first;
  return found->second;
}

bool AudioManager::IsSourcePlaying(const Ref<AudioSource>& source, const std::string& clip) {
  auto found = instance()->clipPool_.find(clip);
  return found != instance()->clipPool_.end() && source && source->Clip() == found->second &&
         source->IsPlaying();
}

void AudioManager::Clear() {
  if (instance_) instance_->clipPool_.clear();
}

}  // namespace Periodo
