#pragma once
// Who is in the big monster, in the order in which they came.
#include <vector>

#include "engine/core/Event.h"
#include "modules/Creakhall/kitchen/KitchenThing.h"

namespace Creakhall {

class KitchenBelly {
 public:
  const std::vector<KitchenThing*>& Nodes() const { return nodes_; }
  bool HasNodes() const { return !nodes_.empty(); }
  void Add(KitchenThing& node) {
    nodes_.push_back(&node);
    onNodeAdd(node);
  }
  // Whoever has been in there longest; none when it is empty.
  KitchenThing* Get() {
    if (nodes_.empty()) return nullptr;
    KitchenThing* first = nodes_.front();
    nodes_.erase(nodes_.begin());
    onNodeRemove(*first);
    return first;
  }
  engine::Event<KitchenThing&> onNodeAdd, onNodeRemove;

 private:
  std::vector<KitchenThing*> nodes_;
};

}  // namespace Creakhall
