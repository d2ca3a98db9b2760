#pragma once
// What a child has found: jellies, things, and the mixtures that were used last. It is the same in all
// worlds.
#include <string>

#include "engine/core/Event.h"
#include "modules/Jiggum/inventory/Item.h"
#include "toolkit/pools/LRUCache.h"
#include "toolkit/saves/DataManager.h"
#include "toolkit/saves/Exchange.h"

namespace Jiggum {

class InventoryManager {
 public:
  static constexpr size_t MAX_PATTERN_JELLIES = 15;
  // Reads what was saved there; without a file nothing is kept.
  explicit InventoryManager(std::string file);
  ~InventoryManager();
  void Save();

  std::vector<JellyType> JellyTypes;
  std::vector<JObjectType> JObjectTypes;
  Toolkit::LRUCache<uint32_t, CompoundType> PatternJellies{MAX_PATTERN_JELLIES};

  bool HasItem(const Item& item) const;
  void AddItem(const Item& item);  // a mixture that is there becomes the latest
  void AddItems(const std::vector<CompoundType>& patternJellies);

  engine::Delegate<void(const Item&)> OnNewItem;  // a jelly or a thing
  engine::Delegate<void()> OnNewPatterns;

  // Of the scene that is open. Nothing is collected without one.
  static InventoryManager* Current() { return current_; }
  static void AddFound(const Item& item) {
    if (current_) current_->AddItem(item);
  }
  // As it is saved. Before it had a file of its own, each world's file had such a part.
  struct Record {
    std::vector<int16_t> jellies, things;
    std::vector<uint32_t> mixtures;
    template <class File>
    void Exchange(File& f) {
      f(jellies), f(things);
      if (f.version > 3) f(mixtures);
    }
  };
  void Take(const Record& found, int32_t version);

 private:
  bool UsePattern(CompoundType type);  // true when it is new
  static inline InventoryManager* current_ = nullptr;
  std::string file_;
  bool isChanged_ = false;
};

}  // namespace Jiggum
