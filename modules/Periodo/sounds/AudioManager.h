#pragma once
// Plays the toy's sounds by name: "grabTube" is Audio/grabTube. At most eight at once; one more takes the
// place of the oldest. It stays from scene to scene until the toy is left. A toy's first scene may have one that
// brings music:
//   Sounds: {Periodo.AudioManager: {music: AllFound}}
#include <array>
#include <map>

#include "engine/audio/AudioSource.h"
#include "engine/scene/World.h"

namespace Periodo {

using engine::Ref;

class AudioManager : public engine::Component {
 public:
  static constexpr size_t numberOfSources = 8;
  static Ref<AudioManager> instance();  // made when there is none

  static Ref<engine::AudioSource> Play(const std::string& clip, float pitch = 1, float volume = 1) {
    return instance()->PlayAndForget(clip, pitch, volume);
  }
  // Heard from where that object is, and as long as it is there. At most five at once.
  static void Play3D(const std::string& clip, engine::SceneObject& attachToThis);
  static void PlayMusic(const std::string& clip);  // goes on and on, if parents want music
  static void PlayWithDelay(const std::string& clip, float seconds);
  static void PreLoad(const std::string& clip) { GetClip(clip); }
  static Ref<engine::AudioClip> GetClip(const std::string& clip) { return instance()->Pooled(clip); }
  static bool IsSourcePlaying(const Ref<engine::AudioSource>& source, const std::string& clip);
  static void Clear();
  // From the disk, without keeping it.
  static Ref<engine::AudioClip> LoadClip(const std::string& clip);

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;

 private:
  std::string music;
  float musicVolume = 0.8f;
  Ref<engine::AudioSource> PlayAndForget(const std::string& clip, float pitch, float volume);
  Ref<engine::AudioClip> Pooled(const std::string& clip);
  std::vector<Ref<engine::AudioSource>> sources_;
  size_t currentSource_ = 0;
  std::array<Ref<engine::AudioSource>, 5> sources3D_;  // each made when it is needed
  size_t current3DSource_ = 0;
  Ref<engine::AudioSource> musicSource_;
  std::map<std::string, Ref<engine::AudioClip>> clipPool_;
  static inline Ref<AudioManager> instance_;
};

}  // namespace Periodo
