#include "modules/Jiggum/tutorial/TutorialManager.h"

namespace Jiggum {

using enum TutorialState;

std::span<const engine::EnumName> EnumNames(TutorialState) {
  static constexpr engine::EnumName names[] = {{"None", 0},           {"Initial", 1},
                                               {"JellyAuto", 2},      {"Jelly", 3},
                                               {"CharacterStart", 4}, {"CharacterPostInteract", 5},
                                               {"PreFinal", 6},       {"Final", 7}};
  return names;
}

static constexpr float kInitialDelay = 2, kPostInteractionDelay = 3, kPreFinalDelay = 10, kFinalDelay = 2,
                       kMaxTutorial = 120, kMaxState = 20;

void TutorialManager::SetState(TutorialState state) {
  state_ = state;
  stateTime_ = 0;
  sinceInteraction_ = -1;
  if (state == Initial) time_ = 0;
  OnState(state);
}

void TutorialManager::Tick(float seconds) {
  if (!IsInTutorial()) return;
  time_ += seconds;
  stateTime_ += seconds;
  if (sinceInteraction_ >= 0) sinceInteraction_ += seconds;
  if (time_ >= kMaxTutorial) return SetState(Final);
  const bool learned = sinceInteraction_ >= kPostInteractionDelay || stateTime_ >= kMaxState;
  switch (state_) {
    case Initial:
      return stateTime_ >= kInitialDelay ? SetState(JellyAuto) : void();
    case JellyAuto:
      return stateTime_ >= kJellyAuto ? SetState(Jelly) : void();
    case Jelly:
      return learned ? SetState(CharacterStart) : void();
    case CharacterStart:
      return learned ? SetState(CharacterPostInteract) : void();
    case CharacterPostInteract:
      return stateTime_ >= kPreFinalDelay ? SetState(PreFinal) : void();
    case PreFinal:
      return stateTime_ >= kFinalDelay ? SetState(Final) : void();
    default:
      return;
  }
}

// Whoever plays already needs no more showing.
void TutorialManager::StopShowing() {
  if (state_ == Initial || state_ == JellyAuto) SetState(Jelly);
}

void TutorialManager::SetInteractedWithJelly() {
  StopShowing();
  if (state_ == Jelly && sinceInteraction_ < 0) sinceInteraction_ = 0;
}
void TutorialManager::SetInteractedWithCharacter() {
  StopShowing();
  if (state_ == CharacterStart && sinceInteraction_ < 0) sinceInteraction_ = 0;
}
void TutorialManager::SetInteractedWithScroll() {
  if (state_ == CharacterPostInteract) SetState(PreFinal);
}

}  // namespace Jiggum
