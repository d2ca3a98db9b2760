/*
 * Builds the paths below the data folder and lists, makes, copies and removes the world folders
 * there. A world is known by its number alone, which is also the name of its folder. New worlds
 * from a premade folder or from packed bytes take the same way: they are filled under a passing
 * name that is no number, so ListWorlds skips them, then saved through World and renamed to their
 * id as the last step.
 */
#include "modules/Jiggum/saves/FilePaths.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/device/SavedFile.h"
#include "modules/Jiggum/saves/PackedFiles.h"
#include "modules/Jiggum/saves/Timestamp.h"
#include "modules/Jiggum/world/World.h"

namespace fs = std::filesystem;

namespace Jiggum {

static const std::string& Data() { return engine::Application::Where().data; }

std::string FilePaths::ApplicationDataPath() { return Data() + "/application/jiggum_application.data"; }
std::string FilePaths::InventoryPath() { return Data() + "/application/jiggum_inventory.data"; }
std::string FilePaths::WorldsPath() { return Data() + "/worlds/"; }

std::string FilePaths::DefaultScreenshotPath() { return Data() + "/jiggum_default_screenshot.png"; }
std::string FilePaths::PremadeWorldPath(const std::string& name) {
  // The name must be a single step below PremadeWorlds: the dot rules out ".." and hidden names,
  // the slash rules out "a/b".
  if (name.empty() || name.starts_with('.') || name.find('/') != std::string::npos)
    throw std::runtime_error("a world may not be called \"" + name + "\"");
  return Data() + "/PremadeWorlds/" + name;
}

// What already lies in the new place wins and the old entry stays where it is, so this can run
// again at any time. A missing old folder counts as empty, and one entry that fails doesn't stop
// the others.
static void MoveAll(const fs::path& from, const fs::path& to) {
  std::error_code none;
  for (const fs::directory_entry& entry : fs::directory_iterator(from, none)) {
    const fs::path place = to / entry.path().filename();
    if (fs::exists(place)) continue;
    std::error_code problem;
    fs::create_directories(to, problem);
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
    // The number must give back the very same name, or WorldBasePath would lead to another folder:
    // "12" is taken, but "012" reads as 12 and is left out, as is "12a", where reading stops
    // early.
    if (entry.is_directory() && problem == std::errc() && end == name.data() + name.size() &&
        std::to_string(id) == name)
      worlds.push_back({id});
  }
  std::sort(worlds.begin(), worlds.end(),
            [](const WorldMetadata& a, const WorldMetadata& b) { return a.Id > b.Id; });
  return worlds;
}

// When two worlds begin in the same second, the later one takes the next free number. Nothing is
// reserved: until the folder exists, another call can return the same id.
int64_t SavedWorlds::NewId() {
  int64_t id = Timestamp::Now();
  while (engine::Files::Exists(FilePaths::WorldBasePath(id))) ++id;
  return id;
}

void SavedWorlds::RemoveWorld(int64_t id) {
  engine::SavedFile::ForgetHeld(FilePaths::WorldBasePath(id));
  std::error_code problem;
  fs::remove_all(FilePaths::WorldBasePath(id), problem);
  if (problem) engine::Log::Error("[Jiggum] A world can't be removed: " + problem.message());
}

void SavedWorlds::CopyDefaultScreenshotToWorld(const std::string& worldFolder) {
  std::error_code none;  // without a picture nothing is shown
  fs::copy_file(FilePaths::DefaultScreenshotPath(), worldFolder + "/screenshot.png",
                fs::copy_options::skip_existing, none);
}

// --- Copies

// Fills the folder of a new world. What it holds is saved as that world's own. It has its name only when it is
// whole, and goes at the next start when the app is killed.
template <class Fill>
static int64_t NewWorld(Fill&& fill) {
  const int64_t id = SavedWorlds::NewId();
  // It lies beside the finished worlds, so the rename below stays within one folder. The name is
  // fixed, so only one world can be made at a time, and what an earlier try left is deleted first.
  const std::string folder = FilePaths::WorldsPath() + "world.new-folder";
  engine::Files::Delete(folder);
  try {
    fill(folder);
    if (!World(folder, id).Save()) throw std::runtime_error(folder + " can't be written");
    fs::rename(folder, FilePaths::WorldBasePath(id));
  } catch (...) {
    // Whatever fails above, the unfinished folder goes and the caller gets the same exception.
    engine::SavedFile::ForgetHeld(folder);
    engine::Files::Delete(folder);
    throw;
  }
  return id;
}

int64_t SavedWorlds::NewWorldFromPremade(const std::string& name) {
  const std::string source = FilePaths::PremadeWorldPath(name);
  engine::Log::Info("premadePath: " + source);
  if (!fs::exists(source)) return 0;
  return NewWorld([&](const std::string& folder) {
    // The copy makes the folder itself but not those above it.
    fs::create_directories(fs::path(folder).parent_path());
    fs::copy(source, folder, fs::copy_options::recursive);
  });
}

void SavedWorlds::SavePremadeWorld(const std::string& name, int64_t id) {
  const std::string to = FilePaths::PremadeWorldPath(name);
  fs::create_directories(fs::path(to).parent_path());
  fs::copy(FilePaths::WorldBasePath(id), to,
           fs::copy_options::recursive | fs::copy_options::overwrite_existing);
  // Only the copy loses its picture. It is no error when there was none.
  fs::remove(to + "/screenshot.png");
}

void SavedWorlds::SaveMyBrixelWorld(const std::string& file, int64_t id) {
  engine::ByteWriter writer;
  PackedFiles::Pack(FilePaths::WorldBasePath(id), writer);
  engine::Files::Write(file, writer.bytes);
}

int64_t SavedWorlds::NewWorldFromCompressedFile(const std::string& file) {
  std::ifstream in(file, std::ios::binary);
  std::ostringstream bytes;
  // Streaming a buffer that yields no bytes also sets the fail state, so an empty file gives 0
  // just like a missing one.
  if (!in || !(bytes << in.rdbuf())) {
    engine::Log::Error("Could not find compressed file");
    return 0;
  }
  return NewWorldFromCompressedData(bytes.str());
}

int64_t SavedWorlds::NewWorldFromCompressedData(std::string_view packed) {
  // An exception from Unpack passes through NewWorld, which deletes what was unpacked so far.
  return NewWorld([&](const std::string& folder) {
    engine::ByteReader reader(packed);
    PackedFiles::Unpack(folder, reader);
  });
}

}  // namespace Jiggum
