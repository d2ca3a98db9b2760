#pragma once
// Named ranges of frames, with a clock of their own, with sounds on chosen frames. A frame is a pose: the
// ranges are a figure's moods, or the clips of the animation beside it.
#include <string>

#include "engine/animation/Animation.h"
#include "engine/core/Fields.h"
#include "modules/Critterdoc/systems/Moods.h"
#include "modules/Critterdoc/systems/PixelSize.h"
#include "modules/Critterdoc/systems/Sounds.h"

namespace Critterdoc {

class SpriteAnimsHelper : public engine::Component {
 public:
  struct AudioEvent {
    std::string AnimationName;
    Sounds SoundClips;
    int TriggerFrame = 0;
    float CustomVolume = 1, CustomPitch = 1;
    engine::Ref<engine::AudioSource> CustomAudioSource;  // none: that of the object
    void Fields(engine::FieldVisitor& f);
  };
  struct AnimationFrameRange {
    std::string AnimationName;
    int AnimStartFrame = 0, AnimEndFrame = 0;
    bool AnimLoop = false;
    float AnimFPS = 16;
  };

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  bool Play(const std::string& animName, int startFromFrame = -1, bool reverse = false);
  void SetAnimation(const std::string& animName, bool reverse = false, bool overrideStartFrame = false);
  void Stop() { isPlaying_ = false; }
  void StopRandomAnims() { StopRoutine("RandomAnims"); }
  void SetFrame(int setFrame);
  bool FindAnimation(const std::string& animName) const { return Find(animName) >= 0; }
  bool ShowFramePercent(float percent, bool floorIt);
  float GetLengthSeconds(const std::string& animName = {}) const;
  int GetLengthFrames(const std::string& animName = {}) const;
  int GetCurrentFrame() const { return currentFrame_; }
  void AdvanceAnimation(int steps);

 private:
  int Find(const std::string& animName) const;
  void PlayNow(std::string animName) { Play(animName); }
  void CollectRanges();
  void AddMoods(const Moods& book);
  void AddRange(engine::AnimationState& state, bool loops, float fps);
  void Load(int index);
  bool Advance();
  void Show(float shareOfNext = 0);
  void PlayFrameSounds() const;
  engine::Routine RandomAnims();
  std::vector<engine::Ref<Moods>> moods;
  std::vector<std::string> only;  // what is played at random; none: all
  std::string restMood = "Rest";  // what shows through where a mood says nothing
  float AnimFPS = 16;             // of ranges that don't say it themselves
  std::vector<AudioEvent> AudioEvents;
  bool playRandomAnimations = false;
  engine::Vector2 randomAnimTimings;
  std::string PlayAutomaticAnim;
  std::string LoadMaterialName;  // of its picture, finer on large screens
  bool makePixelPerfect = false;
  PixelSize pixel_;

  std::vector<AnimationFrameRange> AtlasAnimations;
  engine::Ref<engine::Animation> MyAnim;
  engine::Ref<engine::AnimationState> shown_;
  int currentAnimIndex_ = 0, startFrame_ = 0, endFrame_ = 0, currentFrame_ = 0;
  float fps = 16;
  bool loop = false, reversed_ = false, isPlaying_ = false;
  double nextTimeToAdvance_ = 0;
};

}  // namespace Critterdoc
