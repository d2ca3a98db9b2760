#include "modules/Jiggum/world/World.h"

#include <filesystem>

#include "engine/core/Log.h"

namespace Jiggum {

static constexpr int32_t kVersion = 7;

World::World(std::string folder, int64_t id) : folder_(std::move(folder)), created_(id) {
  realms_ = {std::make_unique<Realm>(Realm::kOutside, folder_, orders),
             std::make_unique<Realm>(Realm::kInside, folder_, orders)};
  std::unique_ptr<Toolkit::SavedData> saved;
  if (!folder_.empty()) saved = Toolkit::DataManager::ReaderFromCompressedFile(File());
  isNew_ = !saved && !realms_[0]->sections.HasSaved();
  if (!saved) return;
  try {
    Read(*saved);
  } catch (const engine::ContentError&) {
    engine::Log::Error("[Jiggum] " + File() + " is damaged; the characters begin anew.");
  }
}

void World::Read(Toolkit::SavedData& saved) {
  if (saved.Raw<int32_t>() != kVersion) throw engine::ContentError("an unknown version");
  saved.Raw<int64_t>();  // when it began; its folder says so, too
  PlayTime = saved.Raw<float>();
  current_ = saved.Raw<int32_t>() == Realm::kInside ? 1 : 0;
  for (size_t i = 0; i < JCharacterManager::CHARACTER_COUNT; ++i) {
    JCharacter character;
    character.Read(saved);
    const size_t id = static_cast<size_t>(character.CharacterID);
    if (id < JCharacterManager::CHARACTER_COUNT) characters.Characters[id] = character;
  }
  CameraPosition.x = saved.Raw<float>();
  CameraPosition.y = saved.Raw<float>();
  orders.Read(saved);
  ZoomedOut = saved.Raw<uint8_t>() == 1;
}

void World::Write(engine::ByteWriter& w) const {
  w.Raw(kVersion);
  w.Raw(created_);
  w.Raw(PlayTime);
  w.Raw(int32_t{CurrentRealm().Id});
  for (const JCharacter& character : characters.Characters) character.Write(w);
  w.Raw(CameraPosition.x);
  w.Raw(CameraPosition.y);
  orders.Write(w);
  w.Byte(ZoomedOut);
}

void World::Save() {
  if (folder_.empty()) return;
  for (const auto& realm : realms_) realm->sections.Save();
  std::filesystem::create_directories(folder_);
  if (!Toolkit::DataManager::WriteFile(File(), [this](engine::ByteWriter& w) { Write(w); }))
    engine::Log::Error("[Jiggum] " + File() + " has no room.");
}

}  // namespace Jiggum
