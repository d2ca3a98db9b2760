#pragma once
// Where this toy keeps its files, and the worlds that lie there: a folder each, named by the second in which
// it began.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Jiggum {

class FilePaths {
 public:
  static std::string ApplicationDataPath();
  static std::string InventoryPath();
  static std::string WorldsPath();
  static std::string WorldBasePath(int64_t id) { return WorldsPath() + std::to_string(id); }
  static std::string WorldScreenshotPath(int64_t id) { return WorldBasePath(id) + "/screenshot.png"; }
  static std::string DefaultScreenshotPath();  // of worlds that have no picture yet; it may be missing
  static std::string PremadeWorldPath(const std::string& name);  // throws at a name that leads elsewhere
};

struct WorldMetadata {
  int64_t Id = 0;
};

class SavedWorlds {
 public:
  static void MoveFromOldPlaces();                 // of the first versions; harmless again
  static std::vector<WorldMetadata> ListWorlds();  // the newest first
  static int64_t NewId();                          // one that no world has
  static void RemoveWorld(int64_t id);             // for good
  static void CopyDefaultScreenshotToWorld(const std::string& worldFolder);  // unless it has a picture

  // --- Copies. They throw std::runtime_error when the disk refuses, and leave no half world behind.
  static int64_t NewWorldFromPremade(const std::string& name);  // 0 when there is none of that name
  static void SavePremadeWorld(const std::string& name, int64_t id);
  // A whole world in one file, to be handed on.
  static void SaveMyBrixelWorld(const std::string& file, int64_t id);
  static int64_t NewWorldFromCompressedFile(const std::string& file);  // 0 when it is missing
  static int64_t NewWorldFromCompressedData(
      std::string_view packed);  // throws ContentError when it is damaged
};

}  // namespace Jiggum
