#pragma once
// The panel at the right with everything that was found, a tab for each sort. A list is scrolled up and down;
// to the side things are pulled out into the world. It grows with what is found.
#include "modules/Jiggum/gui/base/ScreenAlign.h"
#include "modules/Jiggum/inventory/InventoryManager.h"
#include "modules/Jiggum/jellies/JellySlot.h"
#include "modules/Jiggum/objects/JellyObject.h"

namespace engine {
class SpriteRenderer;
}

namespace Jiggum {

class InventoryTab : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  InventoryCategory Category() const { return m_Category; }
  void SetSelected(bool selected);

 private:
  InventoryCategory m_Category = InventoryCategory::Blocks;
  engine::Ref<engine::SpriteRenderer> m_Icon;
  bool selected_ = false;
};

// Where a list stands, in units. It rolls on for a while, and back from beyond its ends.
class ListScroll {
 public:
  void Begin(float finger);
  void Follow(float finger, float farthest);
  void Coast(float seconds, float farthest);
  float Position() const { return position_; }

 private:
  float position_ = 0, speed_ = 0, offset_ = 0;  // the speed is per frame
};

class Inventory : public GuiBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnAspectRatioChange() override;

  void SetOpen(bool open) { open_ = open; }
  bool HitTest(engine::Vector2 guiPoint) const;
  Item SelectedItem() const { return selectedItem_; }

  void Fill(const InventoryManager& found);
  void AddInventoryItem(const Item& item);
  void UpdatePatternedItems(const std::vector<CompoundType>& patterns);
  // With its middle there, in the GUI.
  static void DrawItem(const Item& item, engine::Vector2 middle, float size, float z);

 private:
  struct Entry {
    Item item;
    std::shared_ptr<JellyObject> model;  // of a thing
    std::shared_ptr<JellySlot> jelly;    // or a live one
    float shown = 0;                     // it grows when it comes, and where one was taken
  };
  struct List {
    std::vector<Entry> entries;
    ListScroll scroll;
  };
  static Entry EntryOf(const Item& item);
  List& ListOf(const Item& item);
  List& Current() { return lists_[static_cast<size_t>(selectedTab_)]; }
  bool IsTouchedBy(const TiTouch& touch) { return HitTest(PointOf(touch)); }
  static engine::Vector2 PointOf(const TiTouch& touch);
  void LayoutTabs();
  void SelectTab(InventoryCategory category, bool playSound);
  void SelectItem(const Item& item, bool byDragging);
  engine::Rect Frame() const;  // of the list
  engine::Vector2 PlaceOf(size_t index);
  Entry* EntryAt(engine::Vector2 point);
  float FarthestScroll();
  void SlideOverTabs(engine::Vector2 finger);
  void HandleTouch();
  void Drag();
  void HideJellies();  // those that aren't seen
  static void DrawThing(JellyObject& object, engine::Vector2 middle, float size);

  std::vector<engine::Ref<InventoryTab>> m_Tabs;
  engine::Ref<engine::SceneObject> m_Background, m_ActiveMarker;
  std::array<List, kCategories> lists_;
  InventoryCategory selectedTab_ = InventoryCategory::HomeBuilding;
  Item selectedItem_;
  std::shared_ptr<TouchReceiver> receiver_;
  std::shared_ptr<PanTapGesture> panTap_;
  Item pressed_;  // below the finger when it came down
  bool open_ = false;
  float shown_ = 0, pressedScroll_ = 0;
};

}  // namespace Jiggum
