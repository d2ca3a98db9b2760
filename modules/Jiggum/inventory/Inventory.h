#pragma once
// The strip at the right with everything that can be put into the world, on five leaves: jellies, three of things, and mixtures.
#include <memory>
#include <vector>

#include "modules/Jiggum/inventory/InventoryManager.h"
#include "modules/Jiggum/view/JellyPainter.h"
#include "modules/Jiggum/view/ObjectPainter.h"

namespace Jiggum {

class Inventory {
 public:
  void Fill(const InventoryManager& manager);                  // shows what was found
  void SetOpen(bool open) { open_ = open; }
  bool IsOpen() const { return open_; }
  float Shown() const { return shown_; }                       // 0 to 1 while it slides
  void Tick(float seconds, const engine::Rect& view);
  bool Contains(engine::Vector2 point) const;
  Item Touch(engine::Vector2 point);                           // turns to another leaf, or names what is there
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
  engine::Vector2 TabAt(int leaf) const;
  bool HasLeaf(int leaf) const { return !leaves_[leaf].empty(); }
  static Entry EntryOf(const Item& item);
  std::vector<Entry> leaves_[kLeaves];
  int leaf_ = 0;
  bool open_ = false;
  float shown_ = 0, unit_ = 1;  // a tenth of the view's height
  engine::Rect view_;
  Item selected_;
};

}  // namespace Jiggum
