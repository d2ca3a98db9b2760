#pragma once
// The music of the world: another one in the sky and below the ground. Somebody on a dance jelly brings their
// own; radios that are off hush it.
#include "engine/audio/AudioSource.h"

namespace Jiggum {

// What is heard on one side of the world, by how high the view is. One that is missing leaves the music as it
// is.
struct RealmMusic {
  engine::Ref<engine::AudioClip> space, sky, normal, underground;
  void Fields(engine::FieldVisitor& f);
  const engine::Ref<engine::AudioClip>& At(float height) const;
};

class MusicManager {
 public:
  static constexpr float TimeBetweenBeats = 60 / 117.0f;  // of the dance
  // `before` plays what fades out.
  void Setup(const engine::Ref<engine::AudioSource>& world, const engine::Ref<engine::AudioSource>& before,
             const engine::Ref<engine::AudioSource>& dance);
  void ReadSetting();  // whether there is music at all
  void Tick(float seconds, const engine::Ref<engine::AudioClip>& wanted, bool hushed = false,
            bool wantsDance = false);
  float DanceTime() const {
    return dance_->IsPlaying() ? dance_->Time() : silentTime_;
  }  // seconds into the dance

 private:
  void ChangeTo(const engine::Ref<engine::AudioClip>& clip);
  void Dance(bool dances, float step);
  engine::Ref<engine::AudioSource> world_, before_, dance_;
  bool isEnabled_ = false;
  float volume_ = 0, sinceDance_ = 100, silentTime_ = 0;
};

}  // namespace Jiggum
