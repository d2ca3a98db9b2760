#pragma once
// A small state machine: entering, staying in and leaving a state are operations to override.
#include "engine/scene/Component.h"

namespace VornaletBundle::TreasureReveal {

template <class T>
class AbstractStateBehaviour : public engine::Component {
 public:
  T CurrentState{};
  void OnStart() override { IntroState(CurrentState); }
  void OnFrame() override { UpdateState(CurrentState); }

  virtual void IntroState(T) {}
  virtual void UpdateState(T) {}
  virtual void OutroState(T) {}
  virtual void SetState(T state) {
    if (state == CurrentState) return;
    OutroState(CurrentState);
    ApplyState(state);
    IntroState(state);
  }
  void ApplyState(T state) { CurrentState = state; }  // calls nothing
};

}  // namespace VornaletBundle::TreasureReveal
