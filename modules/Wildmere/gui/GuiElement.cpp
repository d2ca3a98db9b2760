#include "modules/Wildmere/gui/GuiElement.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/motion/Ease.h"

using namespace engine;

namespace Wildmere {

void GuiElement::Fields(FieldVisitor& f) {
  GuiAlignment::Fields(f);
  f("ShowPosition", ShowPosition), f("HidePosition", HidePosition), f("AnimationDuration", AnimationDuration);
}

void GuiElement::UpdatePosition() {
  showWorldPosition = LocalToGlobalPosition(ShowPosition);
  hideWorldPosition = LocalToGlobalPosition(HidePosition);
}
void GuiElement::OnInsetChange(const Vector3& worldInsetOffset) {
  showWorldPosition += worldInsetOffset;
  hideWorldPosition += worldInsetOffset;
  GuiAlignment::OnInsetChange(worldInsetOffset);
}

void GuiElement::Show() {
  direction = 1;
  animationSpeed = 1;
}
void GuiElement::Hide() {
  direction = -1;
  animationSpeed = 1.5f;
}

void GuiElement::OnFrame() {
  animationTime =
      Clamp(animationTime + Time::DeltaTime() * direction * animationSpeed, 0.0f, AnimationDuration);
  const float way = Ease::QuadEaseIn(animationTime / AnimationDuration, 0, 1, 1);
  Owner().SetPosition(Lerp(hideWorldPosition, showWorldPosition, way));
}

}  // namespace Wildmere
