#pragma once
// A screen that comes and goes as its template says.
#include "framework/parents/screens/views/View.h"

namespace MirelStore {

class AnimatedView : public View {
 public:
  // Without a transition on its object it is there, or gone, after a frame.
  engine::Routine Appear(bool animated) override;
  engine::Routine Disappear(bool animated) override;
};

class IViewTransitionAnimation : public engine::Component {
 public:
  virtual engine::Routine TransitionIn(View& view, bool animated) = 0;
  virtual engine::Routine TransitionOut(View& view, bool animated) = 0;
};

enum class TransitionType { None, Fade, Pop, Slide };
class SimpleViewTransitionAnimation : public IViewTransitionAnimation {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Routine TransitionIn(View& view, bool animated) override;
  engine::Routine TransitionOut(View& view, bool animated) override;

 private:
  TransitionType m_TransitionInType = TransitionType::None, m_TransitionOutType = TransitionType::None;
};

}  // namespace MirelStore
