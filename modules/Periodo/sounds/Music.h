#pragma once
// What is heard all the time, if parents want music: a tune that goes on from scene to scene, and the tone of
// the room.
#include "engine/audio/AudioSource.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/visit/Visit.h"

namespace Periodo {

using engine::Ref;

// Music and room step back while a name is said.
class MusicLevel {
 public:
  static void StepBackFor(float seconds);
  static float Now();  // 1, or half as loud

 private:
  static inline Toolkit::PerVisit<double> quietUntil_{0};
};

class ContinuousMusicPlayer : public Toolkit::SingleBehaviour<ContinuousMusicPlayer> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void FadeOut() { isFadingOut_ = true; }

 private:
  Ref<engine::AudioClip> celebrationMusic;  // when all elements are found
  float maxVolume = 0.6f;
  Ref<engine::AudioSource> audio_;
  bool isFadingOut_ = false;
  static inline Toolkit::PerVisit<float> lastTime_{0};
};

// Comes with the lab and stays while stations are visited.
class RoomAmbience : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  static void SetPlaying(bool isPlaying);
  static void SetVolumeLevel(bool isTool);

 private:
  static bool IsThere();
  Ref<engine::AudioSource> labAmbience, toolAmbience, onSource_, offSource_;
  float maxVolume = 0.3f, fadeSpeed = 1;
  bool play_ = false;
  static inline Ref<RoomAmbience> instance_;
};

}  // namespace Periodo
