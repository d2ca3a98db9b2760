#pragma once
// Where this toy keeps its files, and the worlds that lie there: a folder each, named by the second in which
// it began.
#include <cstdint>
#include <string>
#include <vector>

namespace Jiggum {

class FilePaths {
 public:
  static std::string ApplicationDataPath();
  static std::string InventoryPath();
  static std::string WorldsPath();
  static std::string WorldBasePath(int64_t id) { return WorldsPath() + std::to_string(id); }
  static std::string WorldScreenshotPath(int64_t id) { return WorldBasePath(id) + "/screenshot.png"; }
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
};

}  // namespace Jiggum
