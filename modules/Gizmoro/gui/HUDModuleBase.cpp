/*
 * Follows the one finger that holds a control and calls the subclass's hooks for it. The finger
 * and LetGo hooks run only while there is a targetCharacter, so subclasses use it there without a
 * test.
 */
#include "modules/Gizmoro/gui/HUDModuleBase.h"

#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "toolkit/pictures/Popup.h"

using namespace engine;
using Pictures::Popup;

namespace Gizmoro {

void HUDModuleBase::OnPointerDown(PointerEvent& event) {
  if (IsHeld() || isDisabled_ || !targetCharacter) return;
  finger_ = event.finger;
  FingerDown(event.position);
}
void HUDModuleBase::OnDrag(PointerEvent& event) {
  if (event.finger == finger_ && !isDisabled_ && targetCharacter) FingerMove(event.position, event.delta);
}
void HUDModuleBase::OnPointerUp(PointerEvent& event) {
  if (event.finger != finger_) return;
  // Cleared first, so IsHeld is already false inside FingerUp.
  finger_ = -1;
  if (targetCharacter) FingerUp();
}

void HUDModuleBase::OnDisable() {
  finger_ = -1;
  if (targetCharacter) LetGo();
}

void HUDModuleBase::ShowHUD() {
  isDisabled_ = false;
  OnEnable();  // it may not have gone yet
  Get<Popup>()->Show(true);
}
void HUDModuleBase::HideHUD() {
  isDisabled_ = true;
  OnDisable();
  Get<Popup>()->Show(false);
}
void HUDModuleBase::HideAndDie() {
  HideHUD();
  // Only after HideHUD, whose LetGo still needs the character. Later calls of OnDisable then leave
  // the machine alone.
  targetCharacter = nullptr;
  DestroyAfter(&Owner(), 0.3f);
}

Vector2 HUDModuleBase::FromCenter(Vector2 position) const {
  Vector2 local;
  SceneObject* parent = Owner().Parent();
  RectTransform* area = RectTransform::Of(parent);
  if (!area || !area->ScreenToLocal(position, nullptr, local)) return {};
  // Both points are in the parent's space: a finger at (120, 40) on a control at (100, 50) gives
  // (20, -10).
  return local - Owner().LocalPosition().XY();
}

}  // namespace Gizmoro
