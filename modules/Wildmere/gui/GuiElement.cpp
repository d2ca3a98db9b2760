#include "modules/Wildmere/gui/GuiElement.h"

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace Wildmere {

void GuiElement::OnCreate() {
  home_ = RectTransform::OfOrAdd(Owner()).AnchoredPosition();
  Place();
}

void GuiElement::Show(bool show) {
  if (show && !shown_ && time_ <= 0) time_ = -m_Delay;
  shown_ = show;
}

void GuiElement::OnFrame() {
  const float before = time_;
  time_ = MoveTowards(time_, shown_ ? m_AnimationDuration : 0, Time::DeltaTime() * (shown_ ? 1 : 1.5f));
  if (time_ != before) Place();
}

// A little too far, and back.
void GuiElement::Place() {
  const float share = Clamp01(time_ / m_AnimationDuration),
              way = shown_ ? EaseOut(Easing::kBack, share) : EaseIn(Easing::kQuadratic, share);
  RectTransform::OfOrAdd(Owner()).SetAnchoredPosition(home_ + m_HidePosition * (1 - way));
}

}  // namespace Wildmere
