/*
 * Finds the routine that brings a view in or takes it out. Appear and Disappear look for a
 * transition component on the view's own object and hand the view over to it; the simple one then
 * picks a TransitionUtil motion by its type for that direction. Without a component, or with type
 * None, a wait of one frame stands in, so the caller has a routine to await in either case.
 */
#include "framework/parents/screens/views/AnimatedView.h"

#include "framework/parents/screens/views/TransitionUtil.h"

using namespace engine;

namespace MirelStore {

static Routine OneFrame() { co_await NextFrame(); }

Routine AnimatedView::Appear(bool animated) {
  Ref<IViewTransitionAnimation> transition = Get<IViewTransitionAnimation>();
  return transition ? transition->TransitionIn(*this, animated) : OneFrame();
}
Routine AnimatedView::Disappear(bool animated) {
  Ref<IViewTransitionAnimation> transition = Get<IViewTransitionAnimation>();
  return transition ? transition->TransitionOut(*this, animated) : OneFrame();
}

void SimpleViewTransitionAnimation::Fields(FieldVisitor& f) {
  f("m_TransitionInType", m_TransitionInType);
  f("m_TransitionOutType", m_TransitionOutType);
}

Routine SimpleViewTransitionAnimation::TransitionIn(View& view, bool animated) {
  switch (m_TransitionInType) {
    case TransitionType::Fade:
      return TransitionUtil::FadeIn(view, animated);
    case TransitionType::Pop:
      return TransitionUtil::PopIn(view, animated);
    case TransitionType::Slide:
      return TransitionUtil::SlideIn(view, animated);
    case TransitionType::None:
      break;
  }
  // None leaves alpha, scale and position alone, while the other types set all three even when not
  // animated.
  return OneFrame();
}

Routine SimpleViewTransitionAnimation::TransitionOut(View& view, bool animated) {
  switch (m_TransitionOutType) {
    case TransitionType::Fade:
      return TransitionUtil::FadeOut(view, animated);
    case TransitionType::Pop:
      return TransitionUtil::PopOut(view, animated);
    case TransitionType::Slide:
      return TransitionUtil::SlideOut(view, animated);
    case TransitionType::None:
      break;
  }
  return OneFrame();
}

}  // namespace MirelStore
