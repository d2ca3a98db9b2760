/*
 * Declares the pool and the sounds in it. A Sound points back to its manager so that it can take
 * itself off the list before it is destroyed, and the manager holds the list and the one music
 * source.
 */
#pragma once
// A few sources that take turns, for sounds that stand somewhere; and one for the music behind them.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace Tracklet {

class So;

// One source on an object of its own, which is moved to where the sound should be heard.
class Sound final : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  void OnCreate() override;
  void SetLoop(bool loop);
  void playAudioClip(const Clip& clip, float volume, const engine::Vector3& position);
  // Needs a clip set by an earlier playAudioClip, since End asks for its length.
  void play(float volume, const engine::Vector3& position);  // the same again
  void stop();
  void destroySelf();
  void fadeOutAndStop(float duration);

  engine::Ref<So> manager;
  engine::Ref<engine::AudioSource> audioSource;
  // available is false from play until End; destroyAfterPlay marks the extras made when the pool
  // was full.
  bool available = true, destroyAfterPlay = false;

 private:
  engine::Routine End();
};

class So final : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  void Fields(engine::FieldVisitor& f) override { f("m_InitialCapacity", initialCapacity); }
  void OnCreate() override;
  void OnPause(bool paused) override;
  engine::Ref<Sound> playSound(const Clip& clip, float volume = 0.9f, const engine::Vector3& position = {});
  void playBGMusic(const Clip& clip, float volume, bool loop);
  void removeSound(const Sound& sound);
  // Set by the first one created; callers reach the pool through it.
  static inline engine::Ref<So> und;

 private:
  engine::Ref<Sound> Make();
  engine::Ref<Sound> Choose(const Clip& clip);
  int initialCapacity = 5;
  std::vector<engine::Ref<Sound>> soundList_;
  engine::Ref<Sound> bgSound_;
  bool audioWasPlaying_ = false;
  float audioTime_ = 0;
};

class AudioSourceExtensions {
 public:
  // To be awaited, or started by a component.
  static engine::Routine fadeOut(engine::Ref<engine::AudioSource> audioSource, float duration,
                                 engine::Action onComplete = nullptr);
};

}  // namespace Tracklet
