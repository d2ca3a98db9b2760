/*
 * Opens and closes the inventory by a tap and stands for the thing chosen in it. Tick passes a
 * press on to SetInventoryOpen, which records the time and the present pose; TurnOver then works
 * out the pose of each frame from these. Deselecting closes the inventory too, and
 * CloseWithCompletion can wait for the end of that movement. LateTick draws the chosen thing on
 * the closed side.
 */
#include "modules/Jiggum/gui/toolbar/InventoryToggleItem.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/inventory/Inventory.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kFlip = 0.22f, kScale = 0.11f, kAll = 0.33f, kIcon = 0.6f;

void InventoryToggleItem::Fields(FieldVisitor& f) {
  GuiItem::Fields(f);
  f("FlipButtonTransform", FlipButtonTransform), f("m_ClosedFace", m_ClosedFace), f("m_OpenFace", m_OpenFace);
  f("PlusTransform", PlusTransform), f("SelectionMissingIcon", SelectionMissingIcon);
  f("BackgroundPlate_Object", BackgroundPlate_Object), f("BackgroundPlate_Block", BackgroundPlate_Block);
}

void InventoryToggleItem::Setup() {
  GuiItem::Setup();
  button_ = std::make_shared<PanGesture>(touchReceiver_);
}

CompoundType InventoryToggleItem::GetCompoundType() const {
  return Toolbar->ItsInventory().SelectedItem().jelly;
}
JObjectType InventoryToggleItem::GetObjectType() const {
  return Toolbar->ItsInventory().SelectedItem().object;
}

void InventoryToggleItem::SetSelected(bool selected) {
  GuiItem::SetSelected(selected);
  // Being selected does not open the inventory; that takes a press or a call of SetInventoryOpen.
  if (!selected) SetInventoryOpen(false);
}

void InventoryToggleItem::CloseWithCompletion(const Action& completion) {
  SetSelected(false);
  deselectCompletion_ = completion;
  // SetSelected has just started the closing movement if the inventory was open, and Tick then
  // calls the completion at its end. With nothing moving it is called right here.
  if (!animatingInventory_) FinishAnimation();
}

void InventoryToggleItem::FinishAnimation() {
  animatingInventory_ = false;
  // The member is emptied before the call, so the completion runs once and may itself store a new
  // one.
  std::exchange(deselectCompletion_, Action())();
}

void InventoryToggleItem::SetInventoryOpen(bool open) {
  if (open == inventoryOpen_) return;
  inventoryOpen_ = open;
  animatingInventory_ = true;
  toggledTime_ = Time::Now();
  // Starting from the present pose lets a press in mid-turn reverse the movement without a jump.
  startTurn_ = turn_;
  startScale_ = scale_;
  Toolbar->ItsInventory().SetOpen(open);
  Jellies::Gui()->ShiftCharacterBar(open);
}

void InventoryToggleItem::PlayNewItemEffect() {
  const Vector3 at = Owner().Position();
  if (ParticleEffect* stars = JelliesParticleHub::Fire("NewInventoryItem", at.XY(), at.z - 1))
    stars->Owner().SetLayerBelow(GUICamera::kLayer);
}

float InventoryToggleItem::SinceToggle() const { return static_cast<float>(Time::Now() - toggledTime_); }

// When it opens, first the plus goes and then it turns; when it closes, the other way round.
void InventoryToggleItem::TurnOver(float time) {
  // Opening shrinks the plus until 0.11 s and turns until 0.33 s; closing turns until 0.22 s and
  // grows the plus until 0.33 s. Both end at kAll, which has to remain the sum of kFlip and
  // kScale.
  const float turned = Clamp01((time - (inventoryOpen_ ? kScale : 0)) / kFlip),
              grown = Clamp01((time - (inventoryOpen_ ? 0 : kFlip)) / kScale);
  turn_ = Lerp(startTurn_, inventoryOpen_ ? 1.0f : 0.0f, turned);
  scale_ = Lerp(startScale_, inventoryOpen_ ? 0.0f : 1.0f, grown);
  // The width follows the cosine of half a turn and is least at turn_ 0.5, just where the faces
  // change places. The lower limit keeps it from vanishing.
  FlipButtonTransform->SetLocalScale({std::max(std::abs(std::cos(turn_ * kPi)), 0.05f), 1, 1});
  m_OpenFace->SetActive(turn_ > 0.5f);
  m_ClosedFace->SetActive(turn_ <= 0.5f);
  PlusTransform->SetLocalScale(scale_);
  SelectionMissingIcon->SetLocalScale(scale_);
}

void InventoryToggleItem::Tick() {
  if (button_->PullPressed()) {
    Hub::Play(inventoryOpen_ ? &Hub::CloseInventory : &Hub::OpenInventory);
    const bool open = !inventoryOpen_;
    // Done when closing as well, so the chosen thing stays in use after the inventory has shut.
    Toolbar->SelectItem(this);
    SetInventoryOpen(open);
  }
  const float time = SinceToggle();
  TurnOver(time);
  if (animatingInventory_ && time > kAll) FinishAnimation();
}

void InventoryToggleItem::LateTick() {
  const Item chosen = Toolbar->ItsInventory().SelectedItem();
  const bool isObject = chosen.object != JObjectType::None;
  SelectionMissingIcon->SetActive(!chosen);
  BackgroundPlate_Object->SetActive(isObject);
  BackgroundPlate_Block->SetActive(!isObject);
  // When opening, the picture shrinks with the plus and is gone before the turn begins.
  const bool isShown = scale_ > 0.01f && (!inventoryOpen_ || SinceToggle() <= kScale);
  if (chosen && isShown)
    Toolbar->ItsInventory().DrawItem(chosen, Owner().Position().XY() + Vector2(0, 0.18f), kIcon * scale_,
                                     Owner().Position().z - 0.3f);
}

}  // namespace Jiggum
