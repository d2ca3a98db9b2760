/*
 * Provides the one sound manager, made on first use and kept from then on. Play takes a player
 * from an inactive pool or makes one, puts it under a parent and starts it; a finished player
 * comes back through PoolAudioPlayer, where its source is reset. A player built on a caller's
 * source is marked DontPool and stays out of that cycle.
 */
#include "framework/play/sounds/AudioManager.h"

#include "engine/content/Resources.h"
#include "engine/core/Fields.h"
#include "engine/scene/World.h"

using namespace engine;

namespace MirelAudio {

void AudioManagerSettings::Fields(FieldVisitor& f) {
  f("ShouldCreateAudioListener", ShouldCreateAudioListener);
}

Ref<AudioManagerSettings> AudioManagerSettings::Instance() {
  static Ref<AudioManagerSettings> instance;
  // The first path wins; once an asset is held, later calls load nothing.
  for (const char* path : {"MirelAudio/AudioManagerSettings", "MirelAudio/DefaultAudioManagerSettings"})
    if (!instance) instance = Resources::Load<AudioManagerSettings>(path);
  if (!instance) instance = MakeAsset<AudioManagerSettings>();
  return instance;
}

Ref<AudioManager> AudioManager::Instance() {
  // Keeps code that runs during shutdown from creating a new manager.
  if (State == AudioManagerState::Quit) return {};
  if (!instance_) instance_ = World::FindFirst<AudioManager>();
  if (!instance_) {
    Ref<SceneObject> object = SceneObject::Create("AudioManager");
    World::KeepForever(*object);
    object->Add<AudioManager>();  // takes itself as the instance
  }
  return instance_;
}

void AudioManager::OnCreate() {
  if (!instance_) instance_ = this;
  if (!(instance_ == this)) return Destroy(&Owner());  // a second one that a scene brought along
  if (!Get<AudioListener>() && AudioManagerSettings::Instance()->ShouldCreateAudioListener)
    Owner().Add<AudioListener>();
}

void AudioManager::FadeVolume(float from, float to, float duration, AudioPlayer::Delegate completion) {
  constexpr const char* kFade = "RunFadeVolume";
  StopRoutine(kFade);
  // The completion gets a null player, since this fade belongs to the manager.
  StartRoutine(RunVolumeFade({from >= 0 ? from : Volume(), to, duration, std::move(completion)},
                             {this, &AudioManager::SetVolume}, nullptr),
               kFade);
}

SceneObject& AudioManager::AudioPlayerPool() {
  if (!m_Pool) {
    m_Pool = SceneObject::Create("AudioPlayerPool", &Owner());
    m_Pool->SetActive(false);
  }
  return *m_Pool;
}

void AudioManager::PutUnder(SceneObject& object, SceneObject* parent) {
  // The transform is relative to the parent, so it is cleared after the move.
  object.SetParent(parent ? parent : &Owner());
  object.SetLocalPosition({});
  object.SetLocalRotation({});
  object.SetLocalScale(1);
}

Ref<AudioPlayer> AudioManager::Play(const Ref<AudioClip>& clip, SceneObject* parent) {
  if (!clip) return {};
  SceneObject& pool = AudioPlayerPool();
  Ref<AudioPlayer> player = pool.ChildCount() > 0
                                ? pool.Child(0).Get<AudioPlayer>()
                                : SceneObject::Create("AudioPlayer", &pool)->Add<AudioPlayer>();
  // Leaves the inactive pool before Play, since a player doesn't run in there.
  PutUnder(player->Owner(), parent);
  player->Source().SetClip(clip);
  player->Source().SetTime(0);
  player->Play();
  return player;
}

Ref<AudioPlayer> AudioManager::Play(const Ref<AudioSource>& source, SceneObject* parent) {
  if (!source || !source->Clip()) return {};
  Ref<AudioPlayer> player = source->Owner().GetOrAdd<AudioPlayer>();
  PutUnder(player->Owner(), parent);
  player->DontPool = true;
  player->Play();
  return player;
}

void AudioManager::PoolAudioPlayer(AudioPlayer& player) {
  player.ResetAudioSource();
  PutUnder(player.Owner(), &AudioPlayerPool());
}

void AudioManager::CleanupAudioPlayers() {
  // Backwards, because pooling moves a child away and would shift the ones after it. The pool
  // object can be a child too, but it has no player and is skipped.
  for (int i = Owner().ChildCount(); i-- > 0;) {
    Ref<AudioPlayer> player = Owner().Child(i).Get<AudioPlayer>();
    if (!player || player->IsPlaying()) continue;
    if (player->DontPool)
      Destroy(&player->Owner());
    else
      PoolAudioPlayer(*player);
  }
}

}  // namespace MirelAudio
