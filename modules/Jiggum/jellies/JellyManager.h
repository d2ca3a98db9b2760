#pragma once
// Puts jellies into the world and takes them out. Equal neighbours grow together.
#include "engine/core/Event.h"
#include "modules/Jiggum/inventory/Item.h"
#include "modules/Jiggum/world/SectionManager.h"

namespace Jiggum {

enum class JellyChange { Popup, Merge, Removed, PickedUp };

class JellyManager {
 public:
  struct DropResult {
    bool didConnect = false, didMerge = false;
    Item found;  // what the mixture has become. A thing is still to be put there
  };
  explicit JellyManager(SectionManager& sections) : sections_(sections) {}
  engine::Delegate<void(Cell, JellyChange, const Jelly&)> OnChanged;  // for the eye and the ear

  Jelly JellyAt(Cell cell) const { return sections_.JellyAt(cell); }
  // On another jelly the two mix.
  DropResult DropJelly(const Jelly& jelly, Cell cell);
  // In place of what is there. False when that is the same already.
  bool DrawJelly(const Jelly& jelly, Cell cell);
  bool RemoveJelly(Cell cell, JellyChange how = JellyChange::Removed);

  // The eight neighbours in the order of AllConnections, changed in place; `remove` parts the jelly from all
  // of them.
  static bool UpdateConnections(Jelly& jelly, std::array<Jelly, 8>& neighbours, bool remove);

 private:
  bool Connect(Jelly& jelly, Cell cell, bool remove);
  SectionManager& sections_;
};

}  // namespace Jiggum
