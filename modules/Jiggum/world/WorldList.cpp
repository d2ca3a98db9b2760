/*
 * Keeps worlds as numbered folders: listing turns folder names back into numbers, and a new id is
 * the current second, moved on past folders that exist. Nothing is cached, so each call looks at
 * the disk again.
 */
#include "modules/Jiggum/world/WorldList.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <filesystem>

namespace fs = std::filesystem;

namespace Jiggum {

static constexpr int64_t kYear1970 = 62135596800;  // in seconds since the year 1

std::vector<int64_t> WorldList::ListWorlds() const {
  std::vector<int64_t> worlds;
  std::error_code none;
  // With the error code, a folder that can't be opened gives an empty list instead of an
  // exception.
  for (const fs::directory_entry& entry : fs::directory_iterator(folder_, none)) {
    const std::string name = entry.path().filename();
    int64_t id = 0;
    const auto [end, problem] = std::from_chars(name.data(), name.data() + name.size(), id);
    // The number must print back as the same name, so "12a" and "007" are passed over.
    if (entry.is_directory() && problem == std::errc() && end == name.data() + name.size() &&
        std::to_string(id) == name)
      worlds.push_back(id);
  }
  std::sort(worlds.rbegin(), worlds.rend());
  return worlds;
}

// Only picks the number: until its folder exists, a second call may give the same one.
int64_t WorldList::NewId() const {
  int64_t id = kYear1970 + std::chrono::duration_cast<std::chrono::seconds>(
                               std::chrono::system_clock::now().time_since_epoch())
                               .count();
  while (fs::exists(WorldPath(id))) ++id;
  return id;
}

void WorldList::RemoveWorld(int64_t id) const { fs::remove_all(WorldPath(id)); }

}  // namespace Jiggum
