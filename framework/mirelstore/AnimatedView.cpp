/*
 * Picks the routine that brings a view in or takes it away, by the transition type set in its
 * fields. The two directions are chosen apart, so a view may pop in and fade out. The caller
 * awaits whichever routine comes back.
 */
#include "framework/mirelstore/AnimatedView.h"

#include "framework/mirelstore/TransitionUtil.h"

using namespace engine;

namespace MirelStore {

void AnimatedView::Fields(FieldVisitor& f) {
  View::Fields(f);
  f("m_TransitionInType", m_TransitionInType);
  f("m_TransitionOutType", m_TransitionOutType);
}

// Stands in for TransitionType::None, so that the caller still has a routine to await; it takes
// one frame whatever animated says.
static Routine OneFrame() { co_await NextFrame(); }

Routine AnimatedView::Appear(bool animated) {
  switch (m_TransitionInType) {
    case TransitionType::Fade:
      return TransitionUtil::FadeIn(*this, animated);
    case TransitionType::Pop:
      return TransitionUtil::PopIn(*this, animated);
    case TransitionType::Slide:
      return TransitionUtil::SlideIn(*this, animated);
    case TransitionType::None:
      break;
  }
  return OneFrame();
}

Routine AnimatedView::Disappear(bool animated) {
  switch (m_TransitionOutType) {
    case TransitionType::Fade:
      return TransitionUtil::FadeOut(*this, animated);
    case TransitionType::Pop:
      return TransitionUtil::PopOut(*this, animated);
    case TransitionType::Slide:
      return TransitionUtil::SlideOut(*this, animated);
    case TransitionType::None:
      break;
  }
  return OneFrame();
}

}  // namespace MirelStore
