#include "modules/Jiggum/inventory/InventoryManager.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/Log.h"

namespace Jiggum {

static constexpr int32_t kVersion = 7;

template <class T>
static bool Contains(const std::vector<T>& list, const T& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

InventoryManager::InventoryManager(std::string file) : file_(std::move(file)) {
  if (!file_.empty()) try {
      if (std::unique_ptr<Toolkit::SavedData> saved = Toolkit::DataManager::ReaderFromCompressedFile(file_))
        Read(*saved);
    } catch (const engine::ContentError&) {
      engine::Log::Error("[Jiggum] " + file_ + " is damaged; what it told is to be found again.");
    }
  using J = JellyType;
  for (J type : {J::Red, J::Yellow, J::Grass, J::Water, J::Bouncy, J::Brick, J::Sticky, J::Crumbling,
                 J::Dance, J::Magic})
    if (!Contains(JellyTypes, type)) JellyTypes.push_back(type);
  for (const JObjectBlueprint& blueprint : AllBlueprints())
    if (!blueprint.MustBeFound && !Contains(JObjectTypes, blueprint.Type))
      JObjectTypes.push_back(blueprint.Type);
}

void InventoryManager::Read(Toolkit::SavedData& saved) {
  if (saved.Raw<int32_t>() != kVersion) throw engine::ContentError("an unknown version");
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count)
    JellyTypes.push_back(static_cast<JellyType>(saved.Raw<int16_t>()));
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count)
    JObjectTypes.push_back(static_cast<JObjectType>(saved.Raw<int16_t>()));
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count)
    AddItem(Item(CompoundType(saved.Raw<uint32_t>())));
  isChanged_ = false;
}

void InventoryManager::Save() {
  if (file_.empty() || !isChanged_) return;
  std::filesystem::create_directories(std::filesystem::path(file_).parent_path());
  isChanged_ = !Toolkit::DataManager::WriteFile(file_, [this](engine::ByteWriter& w) {
    w.Raw(kVersion);
    w.Raw(static_cast<int32_t>(JellyTypes.size()));
    for (JellyType type : JellyTypes) w.Raw(static_cast<int16_t>(type));
    w.Raw(static_cast<int32_t>(JObjectTypes.size()));
    for (JObjectType type : JObjectTypes) w.Raw(static_cast<int16_t>(type));
    w.Raw(static_cast<int32_t>(PatternJellies.size()));
    for (CompoundType type : PatternJellies) w.Raw(type.rawValue);
  });
}

bool InventoryManager::HasItem(const Item& item) const {
  if (item.object != JObjectType::None) return Contains(JObjectTypes, item.object);
  return item.jelly.FilledCount() > 1 ? Contains(PatternJellies, item.jelly)
                                      : Contains(JellyTypes, item.jelly[0]);
}

bool InventoryManager::AddItem(const Item& item) {
  if (!item) return false;
  const bool isNew = !HasItem(item);
  if (item.jelly.FilledCount() > 1) {
    std::erase(PatternJellies, item.jelly);
    PatternJellies.push_back(item.jelly);
    if (PatternJellies.size() > MAX_PATTERN_JELLIES) PatternJellies.erase(PatternJellies.begin());
    isChanged_ = true;
  } else if (isNew) {
    if (item.object != JObjectType::None)
      JObjectTypes.push_back(item.object);
    else
      JellyTypes.push_back(item.jelly[0]);
    isChanged_ = true;
  }
  return isNew;
}

}  // namespace Jiggum
