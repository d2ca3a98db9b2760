#pragma once
// Shows a first visitor how to draw and how to lead a character, and gives way as soon as they do it
// themselves.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace Jiggum {

enum class TutorialState {
  None,
  Initial,
  JellyAuto,
  Jelly,
  CharacterStart,
  CharacterPostInteract,
  PreFinal,
  Final
};

std::span<const engine::EnumName> EnumNames(TutorialState);

class TutorialManager {
 public:
  static constexpr float kJellyAuto = 4.5f;  // how long the drawing is shown
  engine::Delegate<void(TutorialState)> OnState;
  void Begin() { SetState(TutorialState::Initial); }
  void AbortTutorial() {
    if (IsInTutorial()) SetState(TutorialState::Final);
  }
  void Tick(float seconds);
  bool IsInTutorial() const { return state_ != TutorialState::None && state_ != TutorialState::Final; }
  TutorialState State() const { return state_; }
  float StateTime() const { return stateTime_; }

  // The visitor has done it.
  void SetInteractedWithJelly();
  void SetInteractedWithCharacter();
  void SetInteractedWithScroll();

 private:
  void SetState(TutorialState state);
  void StopShowing();
  TutorialState state_ = TutorialState::None;
  float time_ = 0, stateTime_ = 0, sinceInteraction_ = -1;  // below 0: not yet
};

}  // namespace Jiggum
