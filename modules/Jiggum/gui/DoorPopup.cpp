/*
 * Puts a sign over a door in which a character stands and hands a tap on the sign to the door
 * itself. DoorPopups looks in each late tick for doors without a sign and gives them one from a
 * pool that grows on demand. From then on the DoorPopup runs itself: it finds its door by grid
 * cell, grows or shrinks, and is free again once it has shrunk away.
 */
#include "modules/Jiggum/gui/DoorPopup.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/inventory/Inventory.h"
#include "modules/Jiggum/objects/DoorObject.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kDelay = 0.12f, kAbove = 2;
static constexpr float kDepth = -1.3f;  // behind the inventory

void DoorPopup::Setup() {
  ++RenderLayerManager::DoorPopupLayer.Counter;
  // Measured first, while the sign still has its own scale; the last line here then shrinks it to
  // nothing.
  sphere_ = Sphere::BoundingSphereForGameObject(Owner());
  touchReceiver_ =
      std::make_shared<TouchReceiver>(GUI, TouchReceiver::TouchCondition(this, &DoorPopup::IsTouchedBy));
  button_ = std::make_unique<ButtonGesture>(touchReceiver_);
  Owner().SetLocalScale(0);
}

void DoorPopup::Unsetup() { --RenderLayerManager::DoorPopupLayer.Counter; }

// The inventory lies in front of the sign, so a touch on it is refused here even where the two
// overlap.
bool DoorPopup::IsTouchedBy(const TiTouch& touch) {
  const Vector2 at = GUICamera::PointOf(touch);
  return isShown_ && sphere_.Contains(Owner(), at) && !Jellies::Gui()->Toolbar().ItsInventory().HitTest(at);
}

void DoorPopup::Show(const JellyObject& door) {
  door_ = door.GridPosition;
  isInUse_ = true;
  stands_ = 0;
}

// Somebody stands in it and hasn't opened it yet.
static bool NeedsSign(JellyObject& object) {
  if (!object.Is(JObjectType::Door) || !Jellies::Here().IsCharacterIn(object.ColliderBounds())) return false;
  // The type has to be checked first: this cast to a reference throws std::bad_cast when the view
  // is no DoorObject.
  return !dynamic_cast<const DoorObject&>(object.View()).IsOpening();
}

// Looked up by cell each time, not kept as a pointer, so a door that has gone or moved simply
// yields null.
JellyObject* DoorPopup::Door() const {
  JellyObject* door = Jellies::Here().objects.ObjectAt(MiddleOf(door_));
  return door && NeedsSign(*door) ? door : nullptr;
}

void DoorPopup::LateTick() {
  if (!isInUse_) return;
  JellyObject* door = Jellies::Gui()->ShowsDoors() ? Door() : nullptr;
  stands_ += Time::DeltaTime();
  const bool isShown = door && stands_ > kDelay;
  const Vector2 above = CornerOf(door_) + Vector2(0.5f, kAbove);
  // The exchange stores the new state and returns the old one, so a sound plays once per change
  // and not in each tick.
  if (isShown != std::exchange(isShown_, isShown)) {
    if (!isShown) Hub::Play(&Hub::DoorIconDisappears);
    if (isShown && GameCamera::Instance()->GetFrustum().Contains(above)) Hub::Play(&Hub::DoorIconAppears);
  }
  const bool isPressed = button_->PullIsPressed();
  m_Active->SetActive(isPressed);
  m_Outline->SetActive(!isPressed);
  // Covers a share of the remaining way: at 60 frames a second 12/60 = 0.2, so 0, 0.2, 0.36 and on
  // towards 1. Clamp01 keeps a long frame from overshooting.
  const float now = Owner().LocalScale().x,
              scale = now + ((isShown ? 1 : 0) - now) * Clamp01(Time::DeltaTime() * 12);
  Owner().SetLocalScale(scale);
  const Vector2 at = GameCamera::Instance()->PositionToGuiCamera(above);
  Owner().SetPosition({at.x, at.y, kDepth - RenderLayerManager::DoorPopupLayer.GetZOffset() * 0.5f});
  // Stays in use while it shrinks, so that IsOver still claims the cell and FreePopup can't hand
  // the sign to another door.
  isInUse_ = door || scale > 0.01f;
  // isShown implies that door isn't null, which makes the dereference valid.
  if (isShown && button_->PullReleased()) Jellies::Here().objects.OnTap(*door);
}

// The sign returned still counts as free until Show is called on it, so the caller has to do that
// before asking for another.
DoorPopup& DoorPopups::FreePopup() {
  for (const Ref<DoorPopup>& popup : popups_)
    if (popup->IsFree()) return *popup;
  popups_.push_back(InstantiateMaster<DoorPopup>(m_Template, &Owner()));
  popups_.back()->Owner().SetLayerBelow(GUICamera::kLayer);
  return *popups_.back();
}

void DoorPopups::LateTick() {
  if (!Jellies::Gui()->ShowsDoors()) return;
  Jellies::Here().objects.VisitObjects([&](JellyObject& object) {
    if (!NeedsSign(object)) return;
    if (std::none_of(popups_.begin(), popups_.end(),
                     [&](const Ref<DoorPopup>& popup) { return popup->IsOver(object); }))
      FreePopup().Show(object);
  });
}

}  // namespace Jiggum
