#pragma once
// More ways in which a view moves.
#include "framework/parents/screens/views/ViewAnimation.h"

namespace MirelStore {

// To a share of the canvas's height.
class AnimateToNormalizedY : public AbstractViewAnimation {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Routine RunAnimationAsync(engine::Action onCompleteCallback) override;

 private:
  float m_TargetY = 0;
};

// Waits for the keyboard.
class AnimateToTopOfKeyboard : public AbstractViewAnimation {
 public:
  engine::Routine RunAnimationAsync(engine::Action onCompleteCallback) override;
};

}  // namespace MirelStore
