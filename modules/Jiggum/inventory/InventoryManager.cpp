/*
 * Keeps the collection of jellies, things and mixtures, and reads and writes its file. The
 * constructor loads through Take, which drops unknown values; AddItem and AddItems collect, tell
 * the listeners what is new and mark the collection as changed, and Save writes only then.
 */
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

void InventoryManager::Take(const Record& found, int32_t version) {
  // A number beyond the last kind, such as 20 where 15 is the highest, isn't known and is dropped.
  for (const int16_t jelly : found.jellies)
    if (const CompoundType type(static_cast<uint32_t>(jelly)); type.IsKnown()) AddOnce(JellyTypes, type[0]);
  for (const int16_t thing : found.things)
    if (const auto type = static_cast<JObjectType>(thing); BlueprintForType(type))
      AddOnce(JObjectTypes, type);
  // Those of old worlds take only the free places.
  for (const uint32_t mixture : found.mixtures)
    if (CompoundType(mixture).IsKnown() &&
        (version == kVersion ||
         (PatternJellies.Count() < MAX_PATTERN_JELLIES && !PatternJellies.HasKey(mixture))))
      PatternJellies.Add(mixture, CompoundType(mixture));
  // What came from an older version has to be written again in the present form.
  isChanged_ = version != kVersion;
}

InventoryManager::InventoryManager(std::string file) : file_(std::move(file)) {
  // Without a file it returns before it becomes the current one, so AddFound never reaches it.
  if (file_.empty()) return;
  DataManager::ReadFile(file_, [this](Toolkit::SavedData& saved) {
    if (saved.Raw<int32_t>() != kVersion) throw engine::ContentError("it is of an unknown version");
    Record found;
    Toolkit::LoadingFile(saved, kVersion)(found);
    Take(found, kVersion);
  });
  // Added at each start, so they needn't count as a change.
  for (const JObjectBlueprint& blueprint : JObjectHub::Get().GetAllBlueprints())
    if (blueprint.IsPrepopulated) AddOnce(JObjectTypes, blueprint.Type);
  current_ = this;
}

InventoryManager::~InventoryManager() {
  // A newer manager may already have taken the place, and must keep it.
  if (current_ == this) current_ = nullptr;
}

void InventoryManager::Save() {
  if (file_.empty() || !isChanged_) return;
  // If writing fails it stays changed, and the next Save tries again.
  isChanged_ = !DataManager::WriteFile(file_, [this](engine::ByteWriter& w) {
    w.Raw(kVersion);
    Record found;
    for (JellyType type : JellyTypes) found.jellies.push_back(static_cast<int16_t>(type));
    for (JObjectType type : JObjectTypes) found.things.push_back(static_cast<int16_t>(type));
    for (CompoundType type : PatternJellies.AllValuesAsList()) found.mixtures.push_back(type.rawValue);
    Toolkit::SavingFile(w, kVersion)(found);
  });
}

// --- What comes in

bool InventoryManager::HasItem(const Item& item) const {
  if (item.object != JObjectType::None) return Contains(JObjectTypes, item.object);
  return item.jelly.FilledCount() > 1 ? PatternJellies.HasKey(item.jelly.rawValue)
                                      : Contains(JellyTypes, item.jelly[0]);
}

bool InventoryManager::UsePattern(CompoundType type) {
  // Even a known mixture counts as a change, as using it alters the order in the cache.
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
  // Mixtures take their own way and raise OnNewPatterns, not OnNewItem.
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
