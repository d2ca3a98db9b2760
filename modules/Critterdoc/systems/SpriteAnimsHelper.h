#pragma once
// Named ranges of frames, with a clock of their own, with sounds on chosen frames. A frame is a pose of the
// animation's default clip, kFramesPerSecond of them a second.
#include <string>

#include "engine/animation/Animation.h"
#include "engine/core/Fields.h"
#include "modules/Critterdoc/systems/Sounds.h"

namespace Critterdoc {

class SpriteAnimsHelper : public engine::Component {
 public:
  struct AudioEvent {
    Sounds SoundClips;
    int TriggerFrame = 0;
    float CustomVolume = 1, CustomPitch = 1;
    engine::Ref<engine::AudioSource> CustomAudioSource;
    void Fields(engine::FieldVisitor& f);
  };
  struct AnimationFrameRange {
    std::string AnimationName;
    int AnimStartFrame = 0, AnimEndFrame = 0;
    bool AnimLoop = false;
    int AnimFPS = 16;
    std::vector<AudioEvent> AudioEvents;
    void Fields(engine::FieldVisitor& f);
  };
  static constexpr float kFramesPerSecond = 16;

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  bool Play(const std::string& animName, int startFromFrame = -1, bool reverse = false);
  void SetAnimation(const std::string& animName, bool reverse = false, bool overrideStartFrame = false);
  void Stop() { isPlaying = false; }
  void SetFrame(int setFrame);
  bool FindAnimation(const std::string& animName) const { return Find(animName) >= 0; }
  bool ShowFramePercent(float percent, bool floorIt);
  float GetLengthSeconds(const std::string& animName = {}) const;
  int GetLengthFrames(const std::string& animName = {}) const;
  int GetCurrentFrame() const { return currentFrame; }
  void AdvanceAnimation(int steps);

 private:
  int Find(const std::string& animName) const;
  void Load(int index);
  bool Advance();
  void Show();
  void PlayFrameSounds() const;
  engine::Routine RandomAnims();
  std::vector<AnimationFrameRange> AtlasAnimations;
  bool playRandomAnimations = false;
  engine::Vector2 randomAnimTimings;
  std::string PlayAutomaticAnim;
  engine::Ref<engine::Animation> MyAnim;
  int currentAnimIndex = 0, startFrame = 0, endFrame = 0, currentFrame = 0;
  bool loop = false, reversed = false, isPlaying = false;
  float fps = 16;
  double nextTimeToAdvance = 0;
};

}  // namespace Critterdoc
