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
  originalLeftPos = LeftBar->Owner().LocalPosition();
  originalRightPos = RightBar->Owner().LocalPosition();
}
void BottomBar::OnStart() {
  length = 2 * 1.5f * LeftBar->WorldBounds().extents.x;
  OnFrame();
}

void BottomBar::OnFrame() {
  animationTimer = Clamp(animationTimer + Time::DeltaTime() * direction, 0.0f, duration);
  const Vector3 away(length * (1 - Ease::BackEaseIn(animationTimer, 0, 1, duration)), 0, 0);
  LeftBar->Owner().SetLocalPosition(originalLeftPos + away);
  RightBar->Owner().SetLocalPosition(originalRightPos - away);
}

}  // namespace Wildmere
