#pragma once
// Plays the clips of a figure in sets, one for each thing that it does: a set may begin with an intro and end
// with an outro, and plays one of its main clips after the other in between. Clips are known by their names,
// so that figures can share sets.
#include "engine/animation/Animation.h"
#include "modules/Jiggum/game/Master.h"

namespace Jiggum {

struct AnimationSet {
  std::string Intro, Outro;
  std::vector<std::string> Mains;
  bool Loop = true;                    // else it gives way after one main clip
  bool LerpIn = true, LerpOut = true;  // whether it blends with its neighbours
  bool IsSkipWalk = false;             // a walk that leaps
  void Fields(engine::FieldVisitor& f);
  bool IsMain(const std::string& clip) const;
};

class AnimationPlayer : public SubComponent {
 public:
  engine::Action StartedPlayingMain, StartedPlayingNewClip;

  void Setup() override;
  void Tick() override;
  void QueNextSet(const AnimationSet& set, bool skipOutro = false, bool skipIntro = false);
  void ForcePlay();  // from the beginning, also when it is playing already
  void ForceRestart();

  bool IsPlaying(const AnimationSet& set) const { return currentSet_ == &set; }
  bool IsQueued(const AnimationSet& set) const { return nextSet_ == &set; }
  const AnimationSet* CurrentSet() const { return currentSet_; }
  bool IsCurrentClipDone() const;  // but for the time that blending into the next one takes
  bool IsPlayingOutro() const {
    return currentSet_ && !currentSet_->Outro.empty() && currentClip_ == currentSet_->Outro;
  }
  void SetAnimationTime(float time);
  float GetAnimationTime() const;
  void SetAnimationSpeed(float speed);
  float AnimationSpeed() const { return animationSpeed_; }

 protected:
  float LengthOf(const std::string& clip) const;  // 0 for one that the figure doesn't have
  const AnimationSet* returnSet_ = nullptr;       // after one that doesn't loop
  float lerpDuration_ = 0.12f, nextAnimationStartTime_ = 0;

 private:
  void StartNextSet();
  void PlayCurrentSetMain(bool lerp);
  void PlayClip(const std::string& clip, bool lerp);
  engine::AnimationState* CurrentState() const;

  engine::Ref<engine::Animation> animation_;
  const AnimationSet *currentSet_ = nullptr, *nextSet_ = nullptr;
  std::string currentClip_;
  double currentClipTime_ = 0;
  bool skipOutro_ = false, skipNextIntro_ = false;
  float animationSpeed_ = 1;
};

}  // namespace Jiggum
