/*
 * Runs the inventory panel: one scrolling list for each category, with tabs that choose the list
 * to be seen. Tick slides the panel in or out and hands fingers to HandleTouch, which changes
 * tabs, selects, scrolls, or pulls an entry out through Drag. LateTick then draws the current list
 * at the places that scrolling has left it. Touch and drawing both take their positions from Frame
 * and PlaceOf, so that a finger meets what is seen. Whatever changes the entries must end with
 * LayoutTabs, which shows or hides the tabs.
 */
#include "modules/Jiggum/inventory/Inventory.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kOverlap = 0.17f, kWidth = 1.8f, kToolbar = 1.35f, kRow = 1.45f, kTabHeight = 1.25f,
                       kItem = 1.2f, kPulled = 0.3f, kAway = 3.5f;

// --- Tabs and lists

void InventoryTab::Fields(FieldVisitor& f) { f("m_Category", m_Category), f("m_Icon", m_Icon); }
void InventoryTab::SetSelected(bool selected) {
  selected_ = selected;
  m_Icon->SetColor({1, 1, 1, selected ? 1 : 0.2f});
}
void InventoryTab::Tick() {
  Vector3 at = Owner().LocalPosition();
  // Moves a share of the remaining way in each frame, so it slows down as it arrives. The clamp
  // keeps a long frame from overshooting.
  at.x += ((selected_ ? 0 : 0.15f) - at.x) * Clamp01(7 * Time::DeltaTime());
  Owner().SetLocalPosition(at);
}

void ListScroll::Begin(float finger) {
  speed_ = 0;
  // Remembers how far the finger is from the list's position, so the list doesn't jump when the
  // finger starts to move it.
  offset_ = finger - position_;
}

// Beyond its ends it follows less and less.
void ListScroll::Follow(float finger, float farthest) {
  float to = finger - offset_;
  // The logarithm starts at 0, so there is no jump at the end itself. With farthest 5, a finger
  // that asks for 14 gets 5 + 2 * log10(10) = 7.
  if (to > farthest) to = farthest + 2 * std::log10(to + 1 - farthest);
  if (to < 0) to = -2 * std::log10(1 - to);
  // Averages the last moves, half of it the newest, so that one uneven frame doesn't decide how
  // fast the list rolls on.
  speed_ += (to - position_ - speed_) * 0.5f;
  position_ = to;
}

void ListScroll::Coast(float seconds, float farthest) {
  position_ += speed_;
  // Signed distance past the nearer end, 0 within the list. It brakes the speed harder and pulls
  // the position back.
  const float beyond = position_ - Clamp(position_, 0.0f, farthest);
  speed_ -= Clamp01(seconds * (beyond != 0 ? 12 : 5)) * speed_;
  position_ -= beyond * Clamp01(seconds * 10);
}

// --- The panel

void Inventory::Fields(FieldVisitor& f) {
  f("m_Tabs", m_Tabs), f("m_Background", m_Background), f("m_ActiveMarker", m_ActiveMarker);
}

void Inventory::Setup() {
  receiver_ = std::make_shared<TouchReceiver>(INVENTORY,
                                              TouchReceiver::TouchCondition(this, &Inventory::IsTouchedBy));
  panTap_ = std::make_shared<PanTapGesture>(receiver_, 1.0f, PanGesture::PositionFunc(&Inventory::PointOf));
  m_ActiveMarker->SetActive(false);
  SelectTab(selectedTab_, false);
  OnAspectRatioChange();
}

Vector2 Inventory::PointOf(const TiTouch& touch) { return GUICamera::PointOf(touch); }

Rect Inventory::Frame() const {
  const Rect view = GUICamera::Instance()->GetFrustum();
  // When fully hidden the frame is kWidth + kAway = 5.3 units further right; when fully shown its
  // right edge meets the view's, apart from the notch.
  const float low = view.y + kToolbar + GuiNotchPositioner::Instance()->GetOffsetBottom(),
              right = view.XMax() + GuiNotchPositioner::Instance()->GetOffsetRight() +
                      (kWidth + kAway) * (1 - SmoothStep(0, 1, shown_));
  return {right - kWidth, low, kWidth, view.YMax() - low};
}

void Inventory::OnAspectRatioChange() {
  const Rect frame = Frame();
  Owner().SetPosition({frame.x, frame.YMax(), Owner().Position().z});
  m_Background->SetLocalScale({1, frame.height / 10, 1});
}

bool Inventory::HitTest(Vector2 point) const {
  // A closing panel lets touches through at once, though it is still sliding away.
  if (!open_) return false;
  if (Frame().Contains(point)) return true;
  return std::any_of(m_Tabs.begin(), m_Tabs.end(), [&](const Ref<InventoryTab>& tab) {
    return tab->Owner().IsActive() && RectOf(TotalBounds(tab->Owner())).Contains(point);
  });
}

// One below the other, those that hold something, as high as there is room for all.
void Inventory::LayoutTabs() {
  // Solved so that kCategories tabs, each overlapping the next by kOverlap, fill the frame less
  // 0.02. It counts the empty categories too, so tabs keep their size when another one appears.
  const float height =
                  (Frame().height - 0.02f + (kCategories - 1) * kOverlap) / static_cast<float>(kCategories),
              step = height - kOverlap;
  float y = 0;
  for (const Ref<InventoryTab>& tab : m_Tabs) {
    const bool holds = !lists_[static_cast<size_t>(tab->Category())].entries.empty();
    tab->Owner().SetActive(holds);
    if (!holds) continue;
    tab->Owner().SetLocalPosition({tab->Owner().LocalPosition().x, y, tab->Owner().LocalPosition().z});
    tab->Owner().SetLocalScale(height / kTabHeight);
    y -= step;
  }
}

void Inventory::SelectTab(InventoryCategory category, bool playSound) {
  const auto& sounds = Hub::Instance()->InventoryTabSelected;
  if (playSound && static_cast<size_t>(category) < sounds.size())
    Hub::Play(sounds[static_cast<size_t>(category)]);
  selectedTab_ = category;
  for (const Ref<InventoryTab>& tab : m_Tabs) tab->SetSelected(tab->Category() == category);
}

// --- What it holds

Inventory::Entry Inventory::EntryOf(const Item& item) {
  // An entry has either a model or a jelly slot, never both. Drag and LateTick tell the two sorts
  // apart by which pointer is set.
  const JObjectBlueprint* blueprint = BlueprintForType(item.object);
  if (blueprint) return {item, std::make_shared<JellyObject>(*blueprint), nullptr};
  return {item, nullptr, std::make_shared<JellySlot>()};
}

Inventory::List& Inventory::ListOf(const Item& item) {
  const JObjectBlueprint* blueprint = BlueprintForType(item.object);
  const InventoryCategory category = blueprint                      ? blueprint->Category
                                     : item.jelly.FilledCount() > 1 ? InventoryCategory::PatternedBlocks
                                                                    : InventoryCategory::Blocks;
  return lists_[static_cast<size_t>(category)];
}

void Inventory::Fill(const InventoryManager& found) {
  for (const JellyType type : found.JellyTypes) AddInventoryItem(Item(type));
  for (const JObjectType type : found.JObjectTypes) AddInventoryItem(Item(type));
  // This also lays out the tabs, so the loop below sees which ones are active. The first of them
  // is selected without a sound; if none is, the selection stays.
  UpdatePatternedItems(found.PatternJellies.AllValuesAsList());
  for (const Ref<InventoryTab>& tab : m_Tabs)
    if (tab->Owner().IsActive()) return SelectTab(tab->Category(), false);
}

void Inventory::AddInventoryItem(const Item& item) {
  ListOf(item).entries.push_back(EntryOf(item));
  LayoutTabs();
}

void Inventory::UpdatePatternedItems(const std::vector<CompoundType>& patterns) {
  std::vector<Entry>& entries = lists_[static_cast<size_t>(InventoryCategory::PatternedBlocks)].entries;
  // Only what has gone is removed and only what is new is added. Mixtures that stay keep their
  // slot and their size instead of growing again.
  std::erase_if(entries, [&](const Entry& entry) {
    return std::find(patterns.begin(), patterns.end(), entry.item.jelly) == patterns.end();
  });
  for (const CompoundType pattern : patterns)
    if (std::none_of(entries.begin(), entries.end(),
                     [&](const Entry& entry) { return entry.item.jelly == pattern; }))
      entries.push_back(EntryOf(Item(pattern)));
  const bool isGone = selectedItem_.jelly.FilledCount() > 1 &&
                      std::find(patterns.begin(), patterns.end(), selectedItem_.jelly) == patterns.end();
  if (isGone) selectedItem_ = {};
  LayoutTabs();
}

void Inventory::SelectItem(const Item& item, bool byDragging) {
  // Stores the new item and compares the old one in one step. A sound is played only when the
  // selection changes, and not for dragging; a thing leaves the type to draw with as it was.
  const bool isNew = !(std::exchange(selectedItem_, item) == item);
  if (item.jelly != CompoundType()) Jellies::Gui()->SetDrawCompoundType(item.jelly);
  if (isNew && !byDragging)
    Hub::Play(item.object == JObjectType::None ? &Hub::JellyWakeUp : &Hub::SelectItemInInventory);
}

// --- Fingers

Vector2 Inventory::PlaceOf(size_t index) {
  // Scrolling adds to y, so a larger position moves entries up. Unscrolled, the first one is 0.55
  // * 1.45 = 0.80 below the top and each next one 1.45 lower.
  return {Frame().x + kWidth / 2,
          Frame().YMax() - kRow * (static_cast<float>(index) + 0.55f) + Current().scroll.Position()};
}

Inventory::Entry* Inventory::EntryAt(Vector2 point) {
  // The circles have half a row as radius, so neighbours only touch and a point is in one at most.
  for (size_t i = 0; i < Current().entries.size(); ++i)
    if (Distance(point, PlaceOf(i)) < kRow / 2) return &Current().entries[i];
  return nullptr;
}

float Inventory::FarthestScroll() {
  // Ten entries take 1.45 * 10.1 = 14.6 units; in a frame 8 high that leaves 6.6 to scroll. A list
  // that fits gives 0.
  return std::max(0.0f, kRow * (static_cast<float>(Current().entries.size()) + 0.1f) - Frame().height);
}

void Inventory::SlideOverTabs(Vector2 finger) {
  for (const Ref<InventoryTab>& tab : m_Tabs)
    if (tab->Category() != selectedTab_ && tab->Owner().IsActive() && !Frame().Contains(finger) &&
        RectOf(TotalBounds(tab->Owner())).Contains(finger))
      return SelectTab(tab->Category(), true);
}

void Inventory::HandleTouch() {
  const Vector2 finger = panTap_->PullPanPositions();
  if (panTap_->PullTapPressed()) {
    const Entry* entry = Frame().Contains(finger) ? EntryAt(finger) : nullptr;
    // Keeps a copy of the item rather than a pointer, as the entries can move in memory while the
    // finger is down. Drag looks it up again.
    pressed_ = entry ? entry->item : Item();
    pressedScroll_ = Current().scroll.Position();
    Current().scroll.Begin(finger.y);
  }
  // A touch that began outside the list is only for tabs. It returns here, so it can't select,
  // scroll or pull.
  if (panTap_->HasTouch() && !Frame().Contains(panTap_->PullPanStartPositions()))
    return SlideOverTabs(finger);
  if (panTap_->PullTapReleased()) {
    if (const Entry* entry = Frame().Contains(finger) ? EntryAt(finger) : nullptr)
      SelectItem(entry->item, false);
  } else if (panTap_->PullIsPanning()) {
    // Returns before Coast, which would otherwise move the list on its own while the finger holds
    // it.
    return Drag();
  }
  Current().scroll.Coast(Time::DeltaTime(), FarthestScroll());
}

void Inventory::Drag() {
  const Vector2 finger = panTap_->PullPanPositions(), way = finger - panTap_->PullPanStartPositions();
  std::vector<Entry>& entries = Current().entries;
  const auto entry =
      std::find_if(entries.begin(), entries.end(), [&](const Entry& one) { return one.item == pressed_; });
  // More than 0.5 to the left always pulls. Otherwise the way must be rather sideways and longer
  // than 0.3: (0.3, 0.35) pulls since 0.42 > 0.35, while (0.2, 0.4) scrolls since 0.28 < 0.4.
  const bool pulls = entry != entries.end() &&
                     (way.x < -0.5f || (std::abs(way.x) * 1.4f > std::abs(way.y) && way.Length() > kPulled));
  if (!pulls) return Current().scroll.Follow(finger.y, FarthestScroll());
  const Vector2 place = PlaceOf(static_cast<size_t>(entry - entries.begin())),
                scrolled{0, Current().scroll.Position() - pressedScroll_};
  SelectItem(entry->item, true);
  if (entry->model)
    Jellies::Things().Pull(entry->item.object, place, panTap_, scrolled);
  else
    entry->jelly->Take(entry->item.jelly, place, panTap_, scrolled);
  entry->shown = 0;
  // The pulled thing was given the old gesture and follows the finger with it. The panel goes on
  // with a fresh one on the same receiver.
  panTap_ = std::make_shared<PanTapGesture>(receiver_, 1.0f, PanGesture::PositionFunc(&Inventory::PointOf));
}

void Inventory::Tick() {
  // At 3.5 per second the whole slide takes about 0.29 seconds, and can turn round halfway.
  shown_ = MoveTowards(shown_, open_ ? 1.0f : 0.0f, Time::DeltaTime() * 3.5f);
  if (shown_ > 0) OnAspectRatioChange();
  if (open_) HandleTouch();
}

// --- Drawn

void Inventory::DrawThing(JellyObject& object, Vector2 middle, float size) {
  // At size kItem a thing has its plain GUI scale. The painter gets a point half the height below
  // the middle.
  const float scale = ObjectCarrier::GuiScale(*object.Blueprint) * size / kItem;
  Jellies::Objects()
      .Painter(ObjectLayer::Gui)
      .PaintNew(object, middle - Vector2(0, object.GetGridBounds().height * scale / 2), scale);
}

void Inventory::DrawItem(const Item& item, Vector2 middle, float size, float z) {
  if (item.jelly != CompoundType()) return Jellies::DrawInGui(item.jelly, middle, size, z);
  if (const JObjectBlueprint* blueprint = BlueprintForType(item.object)) {
    // This model lasts for one call, so nothing about it moves on between frames. The panel's own
    // entries keep theirs.
    JellyObject model(*blueprint);
    DrawThing(model, middle, size);
  }
}

void Inventory::HideJellies() {
  // LateTick draws the current list only, so slots of the other lists have to be hidden here, and
  // all of them once the panel is away.
  for (List& list : lists_)
    for (const Entry& entry : list.entries)
      if (entry.jelly && (shown_ == 0 || &list != &Current())) entry.jelly->Hide();
}

// They shrink away at both ends of the list.
void Inventory::LateTick() {
  HideJellies();
  const Rect frame = Frame();
  const float z = Owner().Position().z - 0.5f;
  bool isMarked = false;
  for (size_t i = 0; shown_ > 0 && i < Current().entries.size(); ++i) {
    Entry& entry = Current().entries[i];
    const Vector2 at = PlaceOf(i);
    // Room is the distance to the nearer end in half rows. An entry is gone at 0.19, where 1.6 *
    // 0.1875 = 0.3, and has its full size from 0.81 on.
    const float room = std::min(frame.YMax() - at.y, at.y - frame.y) / (kRow / 2),
                size = kItem * Clamp01(room * 1.6f - 0.3f) * SmoothStep(0, 1, entry.shown);
    const bool isTaken = entry.jelly && entry.jelly->IsTaken();
    entry.shown = isTaken ? 0 : MoveTowards(entry.shown, 1.0f, Time::DeltaTime() * 3);
    // Comes before the size check, so that a slot is also told when it has shrunk to nothing.
    if (entry.jelly) entry.jelly->Draw(entry.item.jelly, at, size * 0.85f, z);
    if (size <= 0) continue;
    if (entry.model) {
      entry.model->View().Tick(Time::DeltaTime());
      DrawThing(*entry.model, at, size);
    }
    if (!(entry.item == selectedItem_)) continue;
    isMarked = true;
    m_ActiveMarker->SetPosition({at.x, at.y, z + 0.3f});
  }
  m_ActiveMarker->SetActive(isMarked);
  m_ActiveMarker->Rotate({0, 0, 50 * Time::DeltaTime()});
}

}  // namespace Jiggum
