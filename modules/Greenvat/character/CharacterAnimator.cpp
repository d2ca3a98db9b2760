#include "modules/Greenvat/character/CharacterAnimator.h"

#include <algorithm>
#include <utility>

namespace Greenvat {

static constexpr float kFadeTime = 0.15f;

void CharacterAnimator::Animate(ReactionEnum reaction) {
  reaction_ = reaction;
  reactionTime_ = 0;
  isFresh_ = true;
}

void CharacterAnimator::FadeOut() {
  if (IsAnimating()) reactionTime_ = std::max(reactionTime_, DurationOf(reaction_) - kFadeTime);
}

void CharacterAnimator::Tick(float seconds) {
  const float before = std::exchange(isFresh_, false) ? -1 : reactionTime_;
  reactionTime_ += seconds;
  const ReactionEnum playing = reaction_;
  for (const ClipEvent& event : EventsOf(playing))
    if (before < event.time && reactionTime_ >= event.time) onEvent(event.event);
  if (reaction_ == playing && IsAnimating() && reactionTime_ > DurationOf(reaction_)) {
    reaction_ = ReactionEnum::None;
    onRest();
  }
  pose_ = PoseOf(reaction_, reactionTime_);
}

}  // namespace Greenvat
