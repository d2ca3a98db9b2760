#pragma once
// The module's sounds by name ("blockBreak1" lies in Audio/blockBreak1.tune), and the machines' music.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace Gizmoro {

class AudioManager {
 public:
  static void Play(const std::string& name);  // a little higher or lower each time
  static void Play(const std::string& name, float pitch, float volume = 1);
  static void Play(const std::string& name, bool music);  // music goes on and on
  // Heard from where that object is.
  static void Play3D(const std::string& name, engine::SceneObject& attachToThis);
  static void PlayAny(const std::string& name, int count);  // "craneStep0" to "craneStep3"
};

// Music of its object, as long as parents want any.
class MusicPlayer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { Apply(); }
  void OnPause(bool paused) override {
    if (!paused) Apply();
  }

 private:
  void Apply();
  engine::Ref<engine::AudioSource> audioSource;
};

// One track a machine, all of equal tempo: they change into each other in step.
class MusicSync : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  static void ChangeTrack(int track);

 private:
  void TryChangeTrack(int track);
  bool InStep();
  void EndFade();
  float volume = 1, crossFadeLength = 1, delayBeforeFade = 1;
  std::vector<engine::Ref<engine::AudioClip>> tracks;
  engine::Ref<engine::AudioSource> current_, next_;
  int track_ = -1, toTrack_ = -1, queued_ = -1, tests_ = 0;
  float delay_ = 0;
  bool isFading_ = false, musicEnabled_ = true;
  static inline engine::Ref<MusicSync> instance_;
};

}  // namespace Gizmoro
