#pragma once
// Plays one reaction of a plant at a time, and blends into rest.
#include "engine/core/Event.h"
#include "modules/Greenvat/character/Reaction.h"

namespace Greenvat {

class CharacterAnimator {
 public:
  void Animate(ReactionEnum reaction);
  void FadeOut();
  void Tick(float seconds);
  ReactionEnum Reaction() const { return reaction_; }
  bool IsAnimating() const { return reaction_ != ReactionEnum::None; }
  bool IsIdling() const { return reaction_ == ReactionEnum::Idle || reaction_ == ReactionEnum::IdleLoop; }
  float ReactionTime() const { return reactionTime_; }
  const Pose& GetPose() const { return pose_; }
  engine::Delegate<void(std::string_view)> onEvent;  // that the clip calls
  engine::Delegate<void()> onRest;

 private:
  ReactionEnum reaction_ = ReactionEnum::None;
  float reactionTime_ = 0;
  bool isFresh_ = false;
  Pose pose_;
};

}  // namespace Greenvat
