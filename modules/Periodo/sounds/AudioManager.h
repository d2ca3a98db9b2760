#pragma once
// Plays the toy's sounds by name: "grabTube" is Audio/grabTube. At most eight at once; one more takes the
// place of the oldest. It stays from scene to scene until the toy is left.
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
  static void PlayWithDelay(const std::string& clip, float seconds);
  static void PreLoad(const std::string& clip) { GetClip(clip); }
  static Ref<engine::AudioClip> GetClip(const std::string& clip) { return instance()->Pooled(clip); }
  static bool IsSourcePlaying(const Ref<engine::AudioSource>& source, const std::string& clip);
  static void Clear();
  // From the disk, without keeping it.
  static Ref<engine::AudioClip> LoadClip(const std::string& clip);

  void OnCreate() override;

 private:
  Ref<engine::AudioSource> PlayAndForget(const std::string& clip, float pitch, float volume);
  Ref<engine::AudioClip> Pooled(const std::string& clip);
  std::vector<Ref<engine::AudioSource>> sources_;
  size_t currentSource_ = 0;
  std::map<std::string, Ref<engine::AudioClip>> clipPool_;
  static inline Ref<AudioManager> instance_;
};

}  // namespace Periodo
