#pragma once
// Something new: it is looked at, and flies into the chest.
#include "engine/core/Math.h"
#include "modules/Jiggum/inventory/Item.h"

namespace engine {
class Mesh;
}

namespace Jiggum {

class FoundItem {
 public:
  void Show(const Item& item, engine::Vector2 at) {
    item_ = item;
    from_ = at;
    time_ = 0;
  }
  void Tick(float seconds) { time_ += seconds; }
  void Paint(engine::Mesh& mesh, const engine::Rect& view) const;

 private:
  Item item_;
  engine::Vector2 from_;
  float time_ = 0;
};

}  // namespace Jiggum
