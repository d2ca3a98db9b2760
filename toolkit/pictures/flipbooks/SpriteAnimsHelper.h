#pragma once
// Gives what shows frames (FrameShow.h) named animations: ranges of frames with their own rate, looping,
// reverse play and sounds. It keeps its own clock.
//
//   SpriteAnimsHelper:
//     AtlasAnimations:
//     - {AnimationName: Idle, AnimStartFrame: 0, AnimEndFrame: 23, AnimLoop: true}
//     - {AnimationName: Eat, AnimStartFrame: 24, AnimEndFrame: 40, AudioEvents: [{SoundClips: Bite.tune}]}
//
//   mouth->Play("Eat");
//   mouth->ShowFramePercent(0.5f, true);
#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "toolkit/pictures/flipbooks/FrameShow.h"

namespace Toolkit {

class SpriteAnimsHelper : public engine::Component {
 public:
  struct AudioEvent {
    std::vector<engine::Ref<engine::AudioClip>> SoundClips;  // one at random each time
    int TriggerFrame = 0;
    float CustomVolume = 1, CustomPitch = 1;
    engine::Ref<engine::AudioSource> CustomAudioSource;  // none: the one beside the animator
    void Fields(engine::FieldVisitor& f);
  };
  struct AnimationFrameRange {
    std::string AnimationName;
    int AnimStartFrame = 0, AnimEndFrame = 0;  // the last one is shown, too; it may be below the first
    bool AnimLoop = false;
    int AnimFPS = 16;
    std::vector<AudioEvent> AudioEvents;
    void Fields(engine::FieldVisitor& f);
  };

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  // A name that doesn't exist hides the object. False when the object isn't active in the scene.
  bool Play(const std::string& animName, int startFromFrame = -1, bool reverse = false);
  // Shows its first frame and stands still. Without a name, the animation in use.
  void SetAnimation(const std::string& animName, bool reverse = false, bool overrideStartFrame = false);
  void Stop() { isPlaying = false; }
  void StopRandomAnims() { StopRoutine("RandomAnims"); }
  void SetFrame(int setFrame);  // without its sounds
  bool FindAnimation(const std::string& animName) const;
  // True at the end frame.
  bool ShowFramePercent(float percent, bool floorIt);
  float GetLengthSeconds(const std::string& animName = {}) const;
  int GetLengthFrames(const std::string& animName = {}) const;
  int GetCurrentFrame() const { return currentFrame; }
  void AdvanceAnimation(int steps);

  std::vector<AnimationFrameRange> AtlasAnimations;  // the first is the default
  engine::Ref<FrameShow> MyAnim;
  std::string currentAnimName;
  int currentAnimIndex = 0, startFrame = 0, endFrame = 0, currentFrame = 0;
  bool loop = false, reversed = false, isPlaying = false;
  float fps = 16, inverseFPS = 1 / 16.0f;
  double nextTimeToAdvance = 0;

 protected:
  // While it is so, frames make no sound.
  virtual bool IsSilent() const { return false; }
  bool makePixelPerfect = true;

 private:
  void LoadMaterial();
  void ScaleToPixels();
  void _SetTheStuff(int index);
  void _SetFrameWithAnimEvent(bool show);
  bool _AdvanceAnimation();  // true when it has come to its end
  void PlaySound(const AudioEvent& event) const;
  engine::Routine RandomAnims();
  const AnimationFrameRange* LastNamed(const std::string& animName) const;
  void PlayNamed(std::string animName) { Play(animName); }

  float baseOrthoSize = 5, baseTargetScreenHeight = 1136, customScale = 1;
  bool playRandomAnimations = false, PlayAutomaticAnimBool = false, loadMaterial_ = false;
  std::vector<std::string> only;  // what is played at random; none: all
  engine::Vector2 randomAnimTimings;
  std::string PlayAutomaticAnim, LoadMaterialName;
};

// For events in clips.
class PlaySoundAnimEvent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void PlayAudioClip();
  engine::Ref<engine::AudioClip> ClipToPlay;
};

}  // namespace Toolkit
