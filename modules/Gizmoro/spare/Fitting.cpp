/*
 * Small components that fit objects to the screen or switch them on and off. Those for scale and
 * notch work once, at start, from the screen as it is then. AndroidWidgetRelativePosition and
 * VisibilitySyncer work on each frame instead, so they follow later changes.
 */
#include "modules/Gizmoro/spare/Fitting.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Gizmoro {

void AndroidWidgetRelativePosition::Fields(FieldVisitor& f) {
  f("positioningMode", positioningMode), f("positioningRatio", positioningRatio);
}
Vector3 AndroidWidgetRelativePosition::Place(const Vector3& now, RelativePositionMode mode, float ratio,
                                             Vector2 screen, const Vector3& parentScale) {
  // Dividing by the parent's scale turns pixels into the parent's units: a ratio of 0.25 on a
  // screen 1920 wide under a scale of 2 gives x = 240. The other coordinate keeps its place, but
  // is rounded too.
  const float x = mode == RelativeToWidth ? ratio * screen.x / parentScale.x : now.x,
              y = mode == RelativeToHeight ? ratio * screen.y / parentScale.y : now.y;
  return {std::nearbyint(x), std::nearbyint(y), now.z};
}
void AndroidWidgetRelativePosition::OnFrame() {
  const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  const SceneObject* parent = Owner().Parent();
  Owner().SetLocalPosition(Place(Owner().LocalPosition(), positioningMode, positioningRatio, screen,
                                 parent ? parent->LocalScale() : Vector3(1, 1, 1)));
}

void ButtonNotchFixer::Fields(FieldVisitor& f) { f("direction", direction), f("offsetFactor", offsetFactor); }
void ButtonNotchFixer::OnStart() {
  Ref<GuiNotchPositioner> notch = engine::World::FindFirst<GuiNotchPositioner>();
  if (!notch) return;
  const float offset = notch->GetNotchOffsetInPixels() * offsetFactor;
  // Adds to the place the object has now, so it may run only once. An offset of 100 pixels at
  // factor 0.7 moves a LEFT button 70 to the right, a RIGHT one 70 to the left.
  Owner().SetLocalPosition(Owner().LocalPosition() + Vector3(direction == LEFT ? offset : -offset, 0, 0));
}
void BalkNotchPositioner::OnStart() {
  if (Ref<GuiNotchPositioner> notch = engine::World::FindFirst<GuiNotchPositioner>()) notch->Setup();
}

void AutoScaleMainMenu::OnStart() {
  constexpr float kDrawnFor = 1050;
  // A screen 2100 wide gives a scale of 2; the height has no say.
  const float scale = static_cast<float>(Screen::Width()) / kDrawnFor;
  Owner().SetLocalScale({scale, scale, 1});
}
void AutoScalePanelIgnoreSD::OnStart() {
  const float scale = ScaleFor(Screen::Width());
  Owner().SetLocalScale({scale, scale, 1});
}

void VisibilityHandler::Fields(FieldVisitor& f) {
  f("nodes", nodes);
  f.Operation("ShowHUD", this, &VisibilityHandler::ShowHUD);
  f.Operation("HideHUD", this, &VisibilityHandler::HideHUD);
}
void VisibilityHandler::Show(bool show) {
  for (const Ref<SceneObject>& node : nodes)
    if (node) node->SetActive(show);
}
void VisibilitySyncer::OnFrame() {
  if (source && target) target->SetActive(source->IsActive());
}

void AutoDestroyAfterDelay::OnStart() { DestroyAfter(&Owner(), delay); }
void FPSHelper::SetTargetFPS() { Time::SetTargetFrameRate(60); }

}  // namespace Gizmoro
