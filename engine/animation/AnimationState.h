#pragma once
// One clip in a clip player: how it plays now. Whoever keeps a reference may go on writing to it after the
// player let go of it.
#include <string>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/PoseMixer.h"

namespace engine {

class AnimationState : public Object {
 public:
  AnimationState(const std::string& name, Ref<AnimationClip> clip);

  const Ref<AnimationClip>& Clip() const { return clip_; }
  float Length() const { return clip_->Length(); }

  bool enabled = false;  // plays
  float speed = 1;       // below 0: backwards
  float weight = 1;
  int layer = 0;  // higher ones win
  ClipWrap wrap = ClipWrap::kDefault;

  // Seconds of the clip; those of clips that repeat go on over the laps.
  float Time() const { return static_cast<float>(time_); }
  void SetTime(float seconds) { time_ = seconds; }
  float NormalizedTime() const;  // 1 at the end, 1.5 in the middle of the second lap
  void SetNormalizedTime(float laps) { time_ = static_cast<double>(laps) * Length(); }

  // Once there is one, the clip moves only these objects (and what is below them).
  void AddMixingTransform(SceneObject& object, bool below = true);
  void RemoveMixingTransform(const SceneObject& object);

 private:
  friend class Animation;
  void Fade(float target, float seconds);
  void StepFade(float seconds);
  void Start();  // from its beginning when it had come to its end
  void Stop();
  void Advance(float seconds, ClipWrap wrap, std::vector<const ClipEvent*>& events);

  Ref<AnimationClip> clip_;
  double time_ = 0;
  bool queued_ = false;  // an extra run of a clip, gone when it ends
  bool ended_ = false;   // came to its end in this frame
  double endedAt_ = -1;  // where it stood then
  float fadeTarget_ = 1, fadeLeft_ = 0;
  std::vector<PoseMixer::Slot> slots_;
  PoseMixer::Mask mask_;
};

}  // namespace engine
