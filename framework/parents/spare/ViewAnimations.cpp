/*
 * Moves a view to a height derived from its canvas or the keyboard, raising the start event before
 * the move and the callback after it; without a canvas neither happens.
 */
#include "framework/parents/spare/ViewAnimations.h"

#include "engine/core/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "framework/parents/forms/KeyboardUtil.h"

using namespace engine;

namespace MirelStore {

void AnimateToNormalizedY::Fields(FieldVisitor& f) {
  AbstractViewAnimation::Fields(f);
  f("m_TargetY", m_TargetY);
}

Routine AnimateToNormalizedY::RunAnimationAsync(Action onCompleteCallback) {
  if (!Canvas()) co_return;
  OnAnimationStartAction();
  // A target of 0.25 on a canvas 800 high moves to 200.
  co_await MoveTo(m_TargetY * Canvas()->GetRectTransform().Height());
  onCompleteCallback();
}

Routine AnimateToTopOfKeyboard::RunAnimationAsync(Action onCompleteCallback) {
  if (!Canvas()) co_return;
  float scale = Canvas()->ScaleFactor(), height = Canvas()->GetRectTransform().Height();
  OnAnimationStartAction();
  while (KeyboardUtil::GetVirtualKeyboardRect(scale).height < 1) co_await NextFrame();
  // Counted from the canvas's middle: a keyboard of 300 on a height of 800 gives -100.
  co_await MoveTo(KeyboardUtil::GetVirtualKeyboardRect(scale).height - height * 0.5f);
  onCompleteCallback();
}

}  // namespace MirelStore
