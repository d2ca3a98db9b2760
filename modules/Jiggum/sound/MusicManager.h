#pragma once
// The music of the world. Somebody on a dance jelly brings their own; radios that are off hush it.
#include "engine/audio/AudioSource.h"

namespace Jiggum {

class MusicManager {
 public:
  static constexpr float TimeBetweenBeats = 60 / 117.0f;  // of the dance
  void Setup(const engine::Ref<engine::AudioSource>& world, const engine::Ref<engine::AudioSource>& dance);
  void Tick(float seconds, bool hushed, bool wantsDance);
  float DanceTime() const { return dance_->Time(); }  // seconds into the dance

 private:
  engine::Ref<engine::AudioSource> world_, dance_;
  float volume_ = 0, sinceDance_ = 100;
};

}  // namespace Jiggum
