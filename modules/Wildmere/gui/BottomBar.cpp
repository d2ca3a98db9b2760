/*
 * Slides two strips in from opposite sides and out again. One timer runs up or down between 0 and
 * the current duration, and both strips get the same offset with opposite signs. Their shown
 * places are stored in OnCreate, before OnStart first moves them.
 */
#include "modules/Wildmere/gui/BottomBar.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/motion/Ease.h"

using namespace engine;

namespace Wildmere {

void BottomBar::Fields(FieldVisitor& f) {
  f("LeftBar", LeftBar), f("RightBar", RightBar), f("LeftBarColor", LeftBarColor),
      f("RightBarColor", RightBarColor), f("ShowDuration", ShowDuration), f("HideDuration", HideDuration);
}

void BottomBar::OnCreate() {
  LeftBar->OwnMaterial().SetColor("_TintColor", LeftBarColor);
  RightBar->OwnMaterial().SetColor("_TintColor", RightBarColor);
  originalLeftPos_ = LeftBar->Owner().LocalPosition();
  originalRightPos_ = RightBar->Owner().LocalPosition();
}
void BottomBar::OnStart() {
  // The extent is half a width, so the strips travel 1.5 widths: an extent of 2 gives 6.
  length_ = 2 * 1.5f * LeftBar->WorldBounds().extents.x;
  OnFrame();
}

void BottomBar::OnFrame() {
  // The clamp also fits the timer to a new duration: after a full show it stands at 0.8, and a
  // hide of 0.5 cuts it to 0.5, which is still the shown end.
  animationTimer_ = Clamp(animationTimer_ + Time::DeltaTime() * direction_, 0.0f, duration_);
  const Vector3 away(length_ * (1 - Ease::BackEaseIn(animationTimer_, 0, 1, duration_)), 0, 0);
  LeftBar->Owner().SetLocalPosition(originalLeftPos_ + away);
  RightBar->Owner().SetLocalPosition(originalRightPos_ - away);
}

}  // namespace Wildmere
