/*
 * Builds the paths of the toy's files below the application's data folder and manages the folders
 * of its worlds. A world is known only by the number that names its folder, so ListWorlds reads
 * the ids back from the names, and NewId and RemoveWorld go through the same WorldBasePath. File
 * errors are passed over or logged rather than thrown where an error code is taken.
 */
#include "modules/Jiggum/world/FilePaths.h"

#include <algorithm>
#include <charconv>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "modules/Jiggum/utils/Timestamp.h"

namespace fs = std::filesystem;

namespace Jiggum {

static const std::string& Data() { return engine::Application::Where().data; }

std::string FilePaths::ApplicationDataPath() { return Data() + "/application/jiggum_application.data"; }
std::string FilePaths::InventoryPath() { return Data() + "/application/jiggum_inventory.data"; }
std::string FilePaths::WorldsPath() { return Data() + "/worlds/"; }

static void MoveAll(const fs::path& from, const fs::path& to) {
  std::error_code none;
  // With an error code, a folder that doesn't exist gives an empty loop, so this can run again
  // when nothing is left to move.
  for (const fs::directory_entry& entry : fs::directory_iterator(from, none)) {
    const fs::path place = to / entry.path().filename();
    // What already lies in the new place wins; the old entry of that name stays where it is.
    if (fs::exists(place)) continue;
    std::error_code problem;
    fs::create_directories(to, problem);
    // The rename overwrites problem, so a folder that couldn't be created shows up as a failed
    // rename.
    fs::rename(entry.path(), place, problem);
    if (problem)
      engine::Log::Error("[Jiggum] " + entry.path().string() + " stays there: " + problem.message());
  }
}

void SavedWorlds::MoveFromOldPlaces() {
  MoveAll(Data() + "/Jiggum/worlds", Data() + "/worlds");
  MoveAll(Data() + "/Jiggum/application", Data() + "/application");
}

std::vector<WorldMetadata> SavedWorlds::ListWorlds() {
  std::vector<WorldMetadata> worlds;
  std::error_code none;
  for (const fs::directory_entry& entry : fs::directory_iterator(FilePaths::WorldsPath(), none)) {
    const std::string name = entry.path().filename();
    int64_t id = 0;
    const auto [end, problem] = std::from_chars(name.data(), name.data() + name.size(), id);
    // The name must be exactly what WorldBasePath would write: "12abc" isn't read to its end, and
    // "007" gives 7, whose path would lead to another folder.
    if (entry.is_directory() && problem == std::errc() && end == name.data() + name.size() &&
        std::to_string(id) == name)
      worlds.push_back({id});
  }
  std::sort(worlds.begin(), worlds.end(),
            [](const WorldMetadata& a, const WorldMetadata& b) { return a.Id > b.Id; });
  return worlds;
}

int64_t SavedWorlds::NewId() {
  // If the folder for 1000 exists, 1001 is tried, and so on. Nothing is created here, so a second
  // call before the folder is made can give the same id.
  int64_t id = Timestamp::Now();
  while (fs::exists(FilePaths::WorldBasePath(id))) ++id;
  return id;
}

void SavedWorlds::RemoveWorld(int64_t id) {
  std::error_code problem;
  fs::remove_all(FilePaths::WorldBasePath(id), problem);
  if (problem) engine::Log::Error("[Jiggum] A world can't be removed: " + problem.message());
}

}  // namespace Jiggum
