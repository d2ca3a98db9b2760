#include "modules/Greenvat/character/CharacterReactor.h"

using namespace engine;

namespace Greenvat {

void CharacterReactor::React(ReactionEnum reaction, float delay) {
  reaction_ = reaction;
  delay_ = delay;
}

void CharacterReactor::LookAtThenReact(Vector2 lookAt, ReactionEnum reaction, float delay, float lookTime) {
  view_.lookAt = lookAt;
  lookTime_ = delay + lookTime + DurationOf(reaction);
  React(reaction, delay + lookTime);
}

void CharacterReactor::LookAt(Vector2 lookAt, float seconds) {
  if (reaction_ == ReactionEnum::None) {
    view_.lookAt = lookAt;
    lookTime_ = seconds;
  }
}

void CharacterReactor::StopReaction() {
  reaction_ = ReactionEnum::None;
  view_.Animate(ReactionEnum::None);
}

void CharacterReactor::Tick(float seconds) {
  lookTime_ -= seconds;
  if (reaction_ == ReactionEnum::None || (delay_ -= seconds) > 0) return;
  view_.Animate(reaction_);
  if (reaction_ == ReactionEnum::Hello) voice_.PlayVoice(VoiceEffect::UniqueCall);
  if (reaction_ == ReactionEnum::Sing) voice_.PlayVoice(VoiceEffect::Singing);
  reaction_ = ReactionEnum::None;
}

}  // namespace Greenvat
