#pragma once
// The strip at the right with everything that can be put into the world, on five leaves: jellies, three of
// things, and mixtures.
#include <memory>
#include <vector>

#include "modules/Jiggum/inventory/InventoryManager.h"
#include "modules/Jiggum/view/JellyPainter.h"
#include "modules/Jiggum/view/ObjectPainter.h"

namespace Jiggum {

class Inventory {
 public:
  void Fill(const InventoryManager& manager);  // shows what was found
  void SetOpen(bool open) { open_ = open; }
  bool IsOpen() const { return open_; }
  float Shown() const { return shown_; }  // 0 to 1 while it slides
  void Tick(float seconds, const engine::Rect& view);
  bool Contains(engine::Vector2 point) const;
  // The finger on it: up and down it scrolls, to the side it pulls something out.
  bool Press(engine::Vector2 point);  // true when it turned to another leaf
  Item Drag(engine::Vector2 point);   // what has just left the strip under the finger
  Item Release();                     // what was tapped
  void Select(Item item) { selected_ = item; }
  Item Selected() const { return selected_; }
  void Paint(engine::Mesh& mesh) const;
  static void PaintItem(engine::Mesh& mesh, const Item& item, engine::Vector2 middle, float size);

 private:
  struct Entry {
    Item item;
    std::unique_ptr<JellyObject> model;  // to be drawn
  };
  static constexpr int kLeaves = 5;
  engine::Rect Strip() const;
  engine::Vector2 PlaceOf(size_t index) const;
  Entry* EntryAt(engine::Vector2 point);
  float FarthestScroll() const;
  void Coast(float seconds);
  void PaintEntry(engine::Mesh& mesh, const Entry& entry, engine::Vector2 at, float size) const;
  engine::Vector2 TabAt(int leaf) const;
  bool HasLeaf(int leaf) const { return !leaves_[leaf].empty(); }
  static Entry EntryOf(const Item& item);
  std::vector<Entry> leaves_[kLeaves];
  int leaf_ = 0;
  bool open_ = false;
  float shown_ = 0, unit_ = 1;  // a tenth of the view's height
  engine::Rect view_;
  Item selected_;
  enum class Touch { kNone, kResting, kScrolling, kPulling } touch_ = Touch::kNone;
  Item touched_;
  engine::Vector2 start_, finger_;
  float scroll_ = 0, scrollSpeed_ = 0;  // in units, and in units a second
};

}  // namespace Jiggum
