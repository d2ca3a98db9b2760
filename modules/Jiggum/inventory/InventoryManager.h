#pragma once
// What a child has found: jellies, things, and the mixtures that were used last. It is the same in all
// worlds.
#include <string>
#include <vector>

#include "modules/Jiggum/inventory/Item.h"
#include "toolkit/saves/DataManager.h"

namespace Jiggum {

class InventoryManager {
 public:
  static constexpr size_t MAX_PATTERN_JELLIES = 15;
  explicit InventoryManager(std::string file);  // reads what was saved there; without a file nothing is kept
  void Save();

  std::vector<JellyType> JellyTypes;
  std::vector<JObjectType> JObjectTypes;
  std::vector<CompoundType> PatternJellies;  // the latest last

  bool HasItem(const Item& item) const;
  bool AddItem(const Item& item);  // false when it was there; a mixture becomes the latest anyway

 private:
  void Read(Toolkit::SavedData& saved);
  std::string file_;
  bool isChanged_ = false;
};

}  // namespace Jiggum
