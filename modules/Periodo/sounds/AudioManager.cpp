/*
 * Plays clips by name through one manager, which instance() creates when needed and which is kept
 * across scenes. Short sounds take turns on eight sources made in OnCreate, sounds with a place on
 * five made when first used, and music has a source of its own. All three get their clips from the
 * same pool, which fills as names are asked for and is emptied by Clear.
 */
#include "modules/Periodo/sounds/AudioManager.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "modules/Periodo/game/Load.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Periodo {

Ref<AudioManager> AudioManager::instance() {
  // Counts on OnCreate running within Add, since that is what sets instance_.
  if (!instance_) SceneObject::Create("AudioManager")->Add<AudioManager>();
  return instance_;
}

void AudioManager::Fields(FieldVisitor& f) { f("music", music), f("musicVolume", musicVolume); }

void AudioManager::OnCreate() {
  // A second manager stops here without sources, and the first stays in charge. OnStart checks for
  // the same case, so the second brings no music either.
  if (instance_)
    return Log::Error(
        "THERE IS ALLREADY AN AUDIO MANGAER!!! THIS IS NOT SUPOSE TO HAPPEN!!! DELETE ALL INSTANCES OF AUDIO "
        "MANAGER");
  instance_ = this;
  Owner().SetParent(nullptr);
  Toolkit::Visit::Keep(Owner());
  for (size_t i = 0; i < numberOfSources; ++i) {
    sources_.push_back(Owner().Add<AudioSource>());
    sources_.back()->SetPlayOnStart(false);
  }
}

void AudioManager::OnStart() {
  if (instance_ == this && !music.empty()) PlayMusic(music);
}

void AudioManager::PlayMusic(const std::string& clip) {
  // A reference to the member, so the source made below is kept and the next tune replaces the
  // clip on it.
  Ref<AudioSource>& source = instance()->musicSource_;
  if (!source) {
    source = SceneObject::Create("Music", &instance()->Owner())->Add<AudioSource>();
    source->Owner().Add<Toolkit::MusicSwitch>();
  }
  source->SetPlayOnStart(false);
  source->SetLoop(true);
  source->SetVolume(instance()->musicVolume);
  source->SetClip(GetClip(clip));
  if (source->Clip()) source->Play();
}

void AudioManager::Play3D(const std::string& clip, SceneObject& attachToThis) {
  constexpr float kFarthest = 60;
  AudioManager& manager = *instance();
  Ref<AudioSource>& source = manager.sources3D_[manager.current3DSource_];
  // After 4 comes 0 again, so a sixth sound takes over the source of the first.
  manager.current3DSource_ = (manager.current3DSource_ + 1) % manager.sources3D_.size();
  // The source hangs on the object it sounds from and goes when that goes; then a new one is made
  // here.
  if (!source) {
    source = SceneObject::Create("3D audio")->Add<AudioSource>();
    source->SetPlayOnStart(false);
    source->SetRollOff(AudioRollOff::kLinear);
    source->SetMaxDistance(kFarthest);
    source->SetSpatialBlend(1);
  }
  source->Owner().SetParent(&attachToThis);
  source->Owner().SetLocalPosition({});
  source->Stop();
  source->SetClip(GetClip(clip));
  if (source->Clip()) source->Play();
}

Ref<AudioSource> AudioManager::PlayAndForget(const std::string& clip, float pitch, float volume) {
  Ref<AudioSource> source = sources_[currentSource_];
  // Strictly in turn, without looking for a free one: the ninth sound cuts off the first if that
  // still plays. The caller's reference may thus carry another sound later, which IsSourcePlaying
  // can tell.
  currentSource_ = (currentSource_ + 1) % sources_.size();
  source->Stop();
  source->SetClip(Pooled(clip));
  source->SetPitch(pitch);
  source->SetVolume(volume);
  if (source->Clip()) source->Play();
  return source;
}

void AudioManager::PlayWithDelay(const std::string& clip, float seconds) {
  // The name is copied, as the caller's string may be gone by then.
  instance()->CallAfter(seconds, Action([clip] { Play(clip); }));
}

Ref<AudioClip> AudioManager::LoadClip(const std::string& clip) {
  return Load<AudioClip>("Audio/" + clip + ".tune");
}

Ref<AudioClip> AudioManager::Pooled(const std::string& clip) {
  auto found = clipPool_.find(clip);
  // Whatever LoadClip gives is kept, even an empty clip, so a name is looked up on disk once until
  // Clear.
  if (found == clipPool_.end()) found = clipPool_.emplace(clip, LoadClip(clip)).first;
  return found->second;
}

bool AudioManager::IsSourcePlaying(const Ref<AudioSource>& source, const std::string& clip) {
  // Looks in the pool without loading. A name that isn't there, for instance after Clear, counts
  // as not playing.
  auto found = instance()->clipPool_.find(clip);
  return found != instance()->clipPool_.end() && source && source->Clip() == found->second &&
         source->IsPlaying();
}

void AudioManager::Clear() {
  // Asks instance_ itself, as instance() would create a manager just to empty it.
  if (instance_) instance_->clipPool_.clear();
}

}  // namespace Periodo
