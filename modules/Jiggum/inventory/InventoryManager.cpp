#include "modules/Jiggum/inventory/InventoryManager.h"

#include <algorithm>

#include "engine/core/Log.h"

using Toolkit::DataManager;

namespace Jiggum {

static constexpr int32_t kVersion = 7;

template <class T>
static bool Contains(const std::vector<T>& list, const T& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}
template <class T>
static void AddOnce(std::vector<T>& list, const T& value) {
  if (!Contains(list, value)) list.push_back(value);
}

// --- Files

void InventoryManager::ReadInto(InventoryManager* inventory, Toolkit::SavedData& saved, int32_t version) {
  InventoryManager skipped("");
  InventoryManager& to = inventory ? *inventory : skipped;
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count)
    if (const CompoundType type(static_cast<uint32_t>(saved.Raw<int16_t>())); type.IsKnown())
      AddOnce(to.JellyTypes, type[0]);
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count)
    if (const auto type = static_cast<JObjectType>(saved.Raw<int16_t>()); BlueprintForType(type))
      AddOnce(to.JObjectTypes, type);
  for (int32_t count = version > 3 ? saved.Raw<int32_t>() : 0; count > 0; --count) {
    const uint32_t type = saved.Raw<uint32_t>();
    if (!CompoundType(type).IsKnown()) continue;
    // Those of old worlds take only the free places.
    if (version == kVersion ||
        (to.PatternJellies.Count() < MAX_PATTERN_JELLIES && !to.PatternJellies.HasKey(type)))
      to.PatternJellies.Add(type, CompoundType(type));
  }
  to.isChanged_ = version != kVersion;
}

InventoryManager::InventoryManager(std::string file) : file_(std::move(file)) {
  if (file_.empty()) return;
  DataManager::ReadFile(file_, [this](Toolkit::SavedData& saved) {
    if (saved.Raw<int32_t>() != kVersion) throw engine::ContentError("it is of an unknown version");
    JellyTypes.clear();
    JObjectTypes.clear();
    ReadInto(this, saved, kVersion);
  });
  for (const JObjectBlueprint& blueprint : JObjectHub::Get().GetAllBlueprints())
    if (blueprint.IsPrepopulated) AddOnce(JObjectTypes, blueprint.Type);
  current_ = this;
}

InventoryManager::~InventoryManager() {
  if (current_ == this) current_ = nullptr;
}

void InventoryManager::Save() {
  if (file_.empty() || !isChanged_) return;
  isChanged_ = !DataManager::WriteFile(file_, [this](engine::ByteWriter& w) {
    w.Raw(kVersion);
    w.Raw(static_cast<int32_t>(JellyTypes.size()));
    for (JellyType type : JellyTypes) w.Raw(static_cast<int16_t>(type));
    w.Raw(static_cast<int32_t>(JObjectTypes.size()));
    for (JObjectType type : JObjectTypes) w.Raw(static_cast<int16_t>(type));
    w.Raw(static_cast<int32_t>(PatternJellies.Count()));
    for (CompoundType type : PatternJellies.AllValuesAsList()) w.Raw(type.rawValue);
  });
}

// --- What comes in

bool InventoryManager::HasItem(const Item& item) const {
  if (item.object != JObjectType::None) return Contains(JObjectTypes, item.object);
  return item.jelly.FilledCount() > 1 ? PatternJellies.HasKey(item.jelly.rawValue)
                                      : Contains(JellyTypes, item.jelly[0]);
}

bool InventoryManager::UsePattern(CompoundType type) {
  isChanged_ = true;
  if (PatternJellies.Get(type.rawValue)) return false;
  PatternJellies.Add(type.rawValue, type);
  return true;
}

void InventoryManager::AddItems(const std::vector<CompoundType>& patternJellies) {
  bool isAnyNew = false;
  for (CompoundType type : patternJellies) isAnyNew |= UsePattern(type);
  if (isAnyNew && OnNewPatterns) OnNewPatterns();
}

void InventoryManager::AddItem(const Item& item) {
  if (item.jelly.FilledCount() > 1) return AddItems({item.jelly});
  if (!item || HasItem(item)) return;
  if (item.object != JObjectType::None)
    JObjectTypes.push_back(item.object);
  else
    JellyTypes.push_back(item.jelly[0]);
  isChanged_ = true;
  if (OnNewItem) OnNewItem(item);
}

}  // namespace Jiggum
