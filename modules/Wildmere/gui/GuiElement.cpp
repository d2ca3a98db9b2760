/*
 * Slides a control between a hidden and a shown place. Show and Hide only set a direction and a
 * speed; OnFrame moves a clock between 0 and AnimationDuration and places the object from it.
 */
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
  showWorldPosition_ = LocalToGlobalPosition(ShowPosition);
  hideWorldPosition_ = LocalToGlobalPosition(HidePosition);
}
void GuiElement::OnInsetChange(const Vector3& worldInsetOffset) {
  // Both ends move together, so a slide that is under way keeps its length and goes on from the
  // same point.
  showWorldPosition_ += worldInsetOffset;
  hideWorldPosition_ += worldInsetOffset;
  GuiAlignment::OnInsetChange(worldInsetOffset);
}

void GuiElement::Show() {
  direction_ = 1;
  animationSpeed_ = 1;
}
void GuiElement::Hide() {
  direction_ = -1;
  animationSpeed_ = 1.5f;
}

void GuiElement::OnFrame() {
  // A change of direction halfway turns back from where the control is. With a duration of 0.5,
  // showing takes 0.5 seconds and hiding 0.5 / 1.5, about 0.33. The duration must be above zero,
  // because the next step divides by it.
  animationTime_ =
      Clamp(animationTime_ + Time::DeltaTime() * direction_ * animationSpeed_, 0.0f, AnimationDuration);
  const float way = Ease::QuadEaseIn(animationTime_ / AnimationDuration, 0, 1, 1);
  Owner().SetPosition(Lerp(hideWorldPosition_, showWorldPosition_, way));
}

}  // namespace Wildmere
