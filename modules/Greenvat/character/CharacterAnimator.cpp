#include "modules/Greenvat/character/CharacterAnimator.h"

#include <algorithm>

namespace Greenvat {

static constexpr float kFadeTime = 0.15f;

void CharacterAnimator::Animate(ReactionEnum reaction) {
  reaction_ = reaction;
  reactionTime_ = 0;
}

void CharacterAnimator::FadeOut() {
  if (IsAnimating()) reactionTime_ = std::max(reactionTime_, DurationOf(reaction_) - kFadeTime);
}

void CharacterAnimator::Tick(float seconds) {
  reactionTime_ += seconds;
  if (reactionTime_ > DurationOf(reaction_)) reaction_ = ReactionEnum::None;
  pose_ = PoseOf(reaction_, reactionTime_);
}

}  // namespace Greenvat
