/*
 * Lays out items, ball and plate along the lower edge, keeps one item chosen and slides the bar in
 * and out. Setup measures and places everything and leaves the rects that HitTest answers from;
 * LateSetup then makes the first choice. Later choices also go through SelectItem, which tells the
 * old item before the new one and moves the marker along. SetHidden sets a target for the whole
 * bar, to which Tick glides, while the two side variants use the HideLerp_ of the single parts.
 */
#include "modules/Jiggum/gui/toolbar/GuiToolbar.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/gui/GUICamera.h"
#include "modules/Jiggum/gui/toolbar/GuiScrollBall.h"
#include "modules/Jiggum/gui/toolbar/InventoryToggleItem.h"
#include "modules/Jiggum/inventory/Inventory.h"

using namespace engine;

namespace Jiggum {

static constexpr float kBelow = 0.5f, kGlide = 5;

// --- Items

void GuiItem::Fields(FieldVisitor& f) {
  f("m_Plate", m_Plate), f("WantsToBeDefault", WantsToBeDefault);
  f("extraPlateForSafeArea", extraPlateForSafeArea), f("ActiveMarkerMesh", ActiveMarkerMesh);
}

void GuiItem::Setup() {
  sphere_ = Sphere::BoundingSphereForGameObject(*m_Plate);
  touchReceiver_ =
      std::make_shared<TouchReceiver>(GUI, TouchReceiver::TouchCondition(this, &GuiItem::IsTouchedBy));
}

bool GuiItem::IsTouchedBy(const TiTouch& touch) {
  return Owner().IsActive() && sphere_.Contains(*m_Plate, GUICamera::PointOf(touch));
}

void GuiItem::SetActive(bool active) {
  if (active)
    touchReceiver_->Enable();
  else
    touchReceiver_->Disable();
}

// Closes at once. An item that needs time to close overrides this and holds the completion back,
// as InventoryToggleItem does.
void GuiItem::CloseWithCompletion(const Action& completion) {
  SetSelected(false);
  completion();
}

// --- The toolbar

void GuiToolbar::Fields(FieldVisitor& f) {
  f("m_LeftItems", m_LeftItems), f("m_RightItems", m_RightItems), f("m_ScrollBall", m_ScrollBall);
  f("m_BackgroundPlate", m_BackgroundPlate), f("m_ActiveMarker", m_ActiveMarker);
  f("m_Inventory", m_Inventory), f("m_InventoryToggle", m_InventoryToggle), f("m_DefaultItem", m_DefaultItem);
}

Vector3 GuiToolbar::HiddenOffset() const {
  // The ball's full height and a margin; the same drop serves the whole bar and its single parts.
  return {0, -TotalBounds(m_ScrollBall->Owner()).Size().y - kBelow, 0};
}

void GuiToolbar::Place(GuiItem& item, float x, float insetX) {
  // The x is the item's centre, and half its height as y puts its lower edge on the toolbar's
  // origin. The insets are added afterwards, so the hidden position is lowered from the inset one.
  const Vector3 place{x, item.Bounds().extents.y, item.Owner().LocalPosition().z},
      free = place + Vector3(insetX, GuiNotchPositioner::Instance()->GetOffsetBottom(), 0);
  item.Owner().SetLocalPosition(free);
  item.HideLerp_.SetPositions(free, free + HiddenOffset());
  item.Toolbar = this;
  if (item.extraPlateForSafeArea) item.extraPlateForSafeArea->SetActive(true);
  item.OnPlaced();
}

// Sets items side by side from the edge x, with way 1 to the right or -1 to the left, and returns
// the edge where the free space begins. Widths 1 and 2 from x = 0 get the centres 0.5 and 2 and
// return 3; from x = 10 with way -1 they get 9.5 and 8 and return 7.
float GuiToolbar::LayoutSide(const std::vector<Ref<GuiItem>>& items, float x, float way, float insetX) {
  for (const Ref<GuiItem>& item : items) {
    const float half = item->Bounds().extents.x;
    Place(*item, x + way * half, insetX);
    x += way * 2 * half;
  }
  return x;
}

// Smaller between notches, so that the ball has room.
void GuiToolbar::FitItems(float free) {
  // Dividing by the present scale gives the widths at scale 1, so an earlier scale does not count
  // twice. With 6 free and 8 wanted, the items get 0.75; with room to spare they stay at 1.
  float wide = 0;
  for (const auto* items : {&m_LeftItems, &m_RightItems})
    for (const Ref<GuiItem>& item : *items) wide += item->Bounds().Size().x / item->Owner().LocalScale().x;
  for (const auto* items : {&m_LeftItems, &m_RightItems})
    for (const Ref<GuiItem>& item : *items) item->Owner().SetLocalScale(std::min(1.0f, free / wide));
}

void GuiToolbar::LayoutItems() {
  const Rect view = GUICamera::Instance()->GetFrustum();
  // Puts the origin in the lower left corner of the view, so that local x runs from 0 to
  // view.width below.
  Owner().SetPosition({view.x, view.y, Owner().Position().z});
  // The right inset is added wherever it is used, so it has to be negative to move items inwards.
  const float insetLeft = GuiNotchPositioner::Instance()->GetOffsetLeft(),
              insetRight = GuiNotchPositioner::Instance()->GetOffsetRight();
  // Has to come before LayoutSide, which measures the items at their final scale.
  FitItems(view.width - insetLeft + insetRight - TotalBounds(m_ScrollBall->Owner()).Size().x);
  const float left = LayoutSide(m_LeftItems, 0, 1, insetLeft),
              right = LayoutSide(m_RightItems, view.width, -1, insetRight);
  // The first left item sets the height for both sides, so m_LeftItems must not be empty.
  const float height =
      m_LeftItems.front()->Bounds().Size().y + GuiNotchPositioner::Instance()->GetOffsetBottom();
  leftBounds_ = {view.x, view.y, left + insetLeft, height};
  rightBounds_ = {view.x + right + insetRight, view.y, view.width - right - insetRight, height};

  // The ball, and the plate below it, fill the gap.
  const float low = left + insetLeft, high = right + insetRight, middle = (low + high) / 2;
  const Bounds ball = TotalBounds(m_ScrollBall->Owner());
  auto place = [&](SceneObject& object, HideLerp& hides, float y) {
    const Vector3 at{middle, y, object.LocalPosition().z};
    object.SetLocalPosition(at);
    hides.SetPositions(at, at + HiddenOffset());
  };
  // The wider the gap is against the ball, the higher the ball sits: a gap twice its width lifts
  // it by a quarter of its half height, plus the bottom inset. The lower limit of 0.01 avoids a
  // division by zero.
  const float ballY = 0.125f * ball.extents.y * (high - low) / std::max(ball.Size().x, 0.01f) +
                      GuiNotchPositioner::Instance()->GetOffsetBottom();
  place(m_ScrollBall->Owner(), m_ScrollBall->HideLerp_, ballY);
  SceneObject& plate = m_BackgroundPlate->Owner();
  // The plate's own y is read before it is moved and stays as its offset from the ball.
  place(plate, m_BackgroundPlate->HideLerp_, ballY + plate.LocalPosition().y);
  // Scales by wanted over measured width: a plate 2 wide at scale 1 gets 1.5 for a gap of 3. Its
  // rect is taken only after that.
  plate.SetLocalScale(plate.LocalScale().x * (high - low) / std::max(TotalBounds(plate).Size().x, 0.01f));
  backgroundBounds_ = RectOf(TotalBounds(plate));
}

void GuiToolbar::Setup() {
  m_ActiveMarker->SetActive(false);
  LayoutItems();
  // Taken after LayoutItems, which moves the toolbar; Tick would otherwise glide away from the
  // laid out place.
  originalPosition_ = targetPosition_ = Owner().Position();
}

void GuiToolbar::LateSetup() {
  SelectDefaultItem();
  Jellies::Gui()->SetDrawCompoundType(GetSelectedCompoundType());
}

void GuiToolbar::Tick() {
  const float seconds = Time::DeltaTime();
  m_ActiveMarker->Rotate({0, 0, 50 * seconds});
  // Covers a share of the remaining way, a tenth in a frame of 0.02 s, so it slows down towards
  // the target. The clamp prevents overshooting in long frames.
  Owner().SetPosition(Lerp(Owner().Position(), targetPosition_, Clamp01(seconds * kGlide)));
}

void GuiToolbar::OnAspectRatioChange() {
  if (!selectedItem_) return;
  const Rect view = GUICamera::Instance()->GetFrustum();
  originalPosition_ = {view.x, view.y, originalPosition_.z};
  targetPosition_ = originalPosition_ + (hidden_ ? HiddenOffset() : Vector3());
  // Jumps there, since a glide would show the bar away from the new edge for a while.
  Owner().SetPosition(targetPosition_);
}

Inventory& GuiToolbar::ItsInventory() const { return *m_Inventory; }
InventoryToggleItem& GuiToolbar::Toggle() const { return *m_InventoryToggle; }

// --- The chosen item

void GuiToolbar::SelectItem(GuiItem* nextItem) {
  // A repeated choice changes nothing. None passes this test even if the default item is chosen,
  // which is then deselected and selected anew.
  if (nextItem && nextItem == selectedItem_) return;
  if (selectedItem_) selectedItem_->SetSelected(false);
  if (!nextItem) nextItem = &*m_DefaultItem;
  // Such an item becomes the one that a later choice of none falls back to.
  if (nextItem->WantsToBeDefault) m_DefaultItem = Ref<GuiItem>(nextItem);
  selectedItem_ = nextItem;
  nextItem->SetSelected(true);
  // Kept across the change of parent, so the marker has the same offset below whichever item holds
  // it.
  const Vector3 place = m_ActiveMarker->LocalPosition();
  m_ActiveMarker->SetActive(true);
  if (nextItem->ActiveMarkerMesh)
    m_ActiveMarker->Get<SpriteRenderer>()->SetSprite(nextItem->ActiveMarkerMesh);
  m_ActiveMarker->SetParent(&nextItem->Owner(), KeepPose::kLocal);
  m_ActiveMarker->SetLocalPosition(place);
}

void GuiToolbar::DeselectWithCompletion(const Action& completion) {
  // The item is told to close before the default takes over. SelectItem then calls
  // SetSelected(false) on it again, so overrides have to bear a repeat.
  if (selectedItem_) selectedItem_->CloseWithCompletion(completion);
  SelectItem(nullptr);
}

CompoundType GuiToolbar::GetSelectedCompoundType() const {
  return selectedItem_ ? selectedItem_->GetCompoundType() : CompoundType();
}
JObjectType GuiToolbar::GetSelectedObjectType() const {
  return selectedItem_ ? selectedItem_->GetObjectType() : JObjectType::None;
}

// --- Seen and touched

void GuiToolbar::SetActive(bool active) {
  active_ = active;
  for (const auto* items : {&m_LeftItems, &m_RightItems})
    for (const Ref<GuiItem>& item : *items) item->SetActive(active);
  if (active) m_ScrollBall->ReleaseAllTouches();
}

void GuiToolbar::SetHidden(bool hidden, bool animated) {
  hidden_ = hidden;
  targetPosition_ = originalPosition_ + (hidden ? HiddenOffset() : Vector3());
  if (!animated) Owner().SetPosition(targetPosition_);
}
void GuiToolbar::SetLeftSideHidden(bool hidden, bool animated) {
  for (const Ref<GuiItem>& item : m_LeftItems) item->HideLerp_.SetHidden(hidden, animated);
  m_ScrollBall->HideLerp_.SetHidden(hidden, animated);
  m_BackgroundPlate->HideLerp_.SetHidden(hidden, animated);
}
void GuiToolbar::SetRightSideHidden(bool hidden, bool animated) {
  for (const Ref<GuiItem>& item : m_RightItems) item->HideLerp_.SetHidden(hidden, animated);
}

bool GuiToolbar::HitTest(Vector2 p) const {
  // The rects stay where the bar was laid out, hence the test of hidden_. The inventory is asked
  // even when the bar is hidden.
  if (!hidden_ && (leftBounds_.Contains(p) || rightBounds_.Contains(p) || backgroundBounds_.Contains(p)))
    return true;
  return m_Inventory->HitTest(p);
}

}  // namespace Jiggum
