#include "modules/Jiggum/gui/toolbar/InventoryToggleItem.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/inventory/Inventory.h"
#include "modules/Jiggum/shell/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kOpens = 0.33f, kLidDegrees = 62;

void InventoryToggleItem::Fields(FieldVisitor& f) {
  GuiItem::Fields(f);
  f("m_Lid", m_Lid), f("m_Chest", m_Chest);
}

void InventoryToggleItem::Setup() {
  GuiItem::Setup();
  pan_ = std::make_shared<PanGesture>(touchReceiver_);
}

CompoundType InventoryToggleItem::GetCompoundType() const {
  return Toolbar->ItsInventory().SelectedItem().jelly;
}
JObjectType InventoryToggleItem::GetObjectType() const {
  return Toolbar->ItsInventory().SelectedItem().object;
}

void InventoryToggleItem::SetSelected(bool selected) {
  GuiItem::SetSelected(selected);
  if (!selected) SetInventoryOpen(false);
}

void InventoryToggleItem::CloseWithCompletion(const Action& completion) {
  SetSelected(false);
  deselectCompletion_ = completion;
  if (!animating_) FinishAnimation();
}

void InventoryToggleItem::FinishAnimation() {
  animating_ = false;
  std::exchange(deselectCompletion_, Action())();
}

void InventoryToggleItem::SetInventoryOpen(bool open) {
  if (open == inventoryOpen_) return;
  inventoryOpen_ = animating_ = open;
  animating_ = true;
  Toolbar->ItsInventory().SetOpen(open);
  Jellies::Gui()->ShiftCharacterBar(open);
}

void InventoryToggleItem::PlayNewItemEffect() {
  hop_ = 1;
  const Vector2 at = GameCamera::Instance()->PositionFromGuiCamera(Owner().Position().XY());
  JelliesParticleHub::Fire("NewInventoryItem", at, -3);
}

void InventoryToggleItem::Tick() {
  const float seconds = Time::DeltaTime();
  if (pan_->PullPressed()) {
    Hub::Play(inventoryOpen_ ? &Hub::CloseInventory : &Hub::OpenInventory);
    const bool open = !inventoryOpen_;
    Toolbar->SelectItem(this);
    SetInventoryOpen(open);
  }
  opened_ = MoveTowards(opened_, inventoryOpen_ ? 1.0f : 0.0f, seconds / kOpens);
  hop_ = MoveTowards(hop_, 0.0f, seconds * 1.6f);
  m_Lid->SetLocalEulerAngles({0, 0, kLidDegrees * SmoothStep(0, 1, opened_)});
  m_Chest->SetLocalPosition(
      {0, 0.25f * std::abs(std::sin(hop_ * 2 * kPi)) * hop_, m_Chest->LocalPosition().z});
  if (animating_ && opened_ == (inventoryOpen_ ? 1.0f : 0.0f)) FinishAnimation();
}

// What was chosen looks out.
void InventoryToggleItem::LateTick() {
  if (!inventoryOpen_)
    Toolbar->ItsInventory().DrawItem(Toolbar->ItsInventory().SelectedItem(),
                                     m_Chest->Position().XY() + Vector2(0, 0.1f), 0.55f,
                                     Owner().Position().z - 0.3f);
}

}  // namespace Jiggum
