#pragma once
// The sound service of the whole app: plays clips on pooled players and fades the volume of everything.
#include "engine/audio/AudioListener.h"
#include "engine/scene/Asset.h"
#include "framework/play/sounds/AudioPlayer.h"

namespace MirelAudio {

enum class AudioManagerState { Unknown, Quit };

class AudioManagerSettings : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool ShouldCreateAudioListener = true;
  static engine::Ref<AudioManagerSettings> Instance();
};

class AudioManager : public engine::Component {
 public:
  static engine::Ref<AudioManager> Instance();  // none once the app quits
  static inline AudioManagerState State = AudioManagerState::Unknown;

  float Volume() const { return engine::AudioListener::Volume(); }
  void SetVolume(float volume) { engine::AudioListener::SetVolume(volume); }
  void FadeOut() { FadeVolume(-1, 0, 0.5f); }
  void FadeIn(float duration) { FadeVolume(0, 1, duration); }
  // From the current volume when `from` is below 0. Replaces a fade that runs; that one's completion isn't
  // called.
  void FadeVolume(float from, float to, float duration, AudioPlayer::Delegate completion = {});

  // Under a parent (the manager itself when none is given). None without a clip. Adjust the player's Source,
  // and set its completion, in the same frame.
  engine::Ref<AudioPlayer> Play(const engine::Ref<engine::AudioClip>& clip,
                                engine::SceneObject* parent = nullptr);
  // A source that the caller has set up; its player is never pooled.
  engine::Ref<AudioPlayer> Play(const engine::Ref<engine::AudioSource>& source,
                                engine::SceneObject* parent = nullptr);

  void CleanupAudioPlayers();  // finished ones directly under the manager
  void PoolAudioPlayer(AudioPlayer& player);
  engine::SceneObject& AudioPlayerPool();  // inactive: pooled players neither run nor sound

  void OnCreate() override;
  void OnQuit() override { State = AudioManagerState::Quit; }

 private:
  void PutUnder(engine::SceneObject& object, engine::SceneObject* parent);
  engine::Ref<engine::SceneObject> m_Pool;
  static inline engine::Ref<AudioManager> instance_;
};

}  // namespace MirelAudio
